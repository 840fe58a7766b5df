/*
 * Checks what people wear, hold and play: when gear is shed, which pieces events show or hide,
 * that the tables can be worn and held throughout, and how clips drive shots, blows and speed. A
 * person is usually configured right after being placed, and the frames that follow dress him and
 * give him his body. Later changes go through his controller or through events, and the results
 * are read from the scene objects, the list of worn pieces or the animator.
 */
#include <gmock/gmock.h>

#include "attic/npc/NpcAttackTrigger.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/SphereCollider.h"
#include "game/core/EventsManager.h"
#include "game/core/Layers.h"
#include "game/core/notifications/KillShow.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NpcEntity.h"
#include "game/data/rows/NpcEquipEntity.h"
#include "game/data/rows/NpcPropEntity.h"
#include "game/npc/NpcContent.h"
#include "game/npc/NpcEquip.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcPropController.h"
#include "game/npc/NpcPropManager.h"
#include "tests/support/PeopleStage.h"

using testing::IsEmpty;

namespace {

constexpr const char* kHelmet = "1";
constexpr const char* kCap = "8";
constexpr const char* kMask = "11";
constexpr const char* kSlungRifle = "24";
constexpr const char* kBackpack = "31";

// A hidden piece stays in the list of what is worn and merely has its "root" child inactive, so
// both the piece and that child are checked.
bool IsShown(const NpcEquip* piece) { return piece && piece->Object().Child("root")->IsActive(); }

TEST(NpcGear, PanicShedsWhatIsLooseAndDeathAllButTheMask) {
  PeopleStage stage;
  NpcController& npc = stage.Place();
  npc.affectedPanicLevel = PanicLevel::Level_1;
  npc.equipConfs = {{kMask, true, "3"}, {kHelmet, true, ""}};
  npc.defaultEquips = {kBackpack};
  stage.Frames(3);
  // References are taken while the pieces are worn, because a piece that has been dropped can no
  // longer be looked up on its owner.
  const NpcEquip& helmet = *npc.GetEquipExist(kHelmet);
  const NpcEquip& backpack = *npc.GetEquipExist(kBackpack);

  npc.TryEffectedByPanic(PanicLevel::Level_1, {});
  stage.Advance(3);
  // The backpack lies on the ground between -0.1 and 0.4 m, while the helmet is still at head
  // height; it takes his death to bring that down.
  EXPECT_NEAR(backpack.Object().Position().y, 0.15f, 0.25f);
  EXPECT_GT(helmet.Object().Position().y, 1.6f);

  stage.Shoot(npc, HumanBone::Head, 100);
  stage.Advance(6);
  EXPECT_NEAR(helmet.Object().Position().y, 0.1f, 0.2f);
  // Asleep means that the helmet has come to rest and was not merely passing this height.
  EXPECT_TRUE(helmet.Object().Find<Rigidbody>()->IsSleeping());
  EXPECT_THAT(npc.npcEquipList, testing::ElementsAre(npc.GetEquipExist(kMask)));
}

TEST(NpcGear, WhomAShotFrightensAndKillsKeepsHisCapUntilHeFalls) {
  PeopleStage stage;
  NpcController& victim = stage.Place();
  // A target stays on his feet after a deadly shot until the kill is announced, which is what
  // separates the two halves of this test.
  stage.mission->targets = {&victim};
  stage.Advance(0.2);
  victim.affectedPanicLevel = PanicLevel::Level_1;
  victim.HandleEquip(kCap, true);
  victim.TryEffectedByPanic(PanicLevel::Level_3, Vec3::Zero);
  // The shot follows the fright at once, so the shedding that panic would cause must not go on
  // while he stands there dead.
  stage.Shoot(victim, HumanBone::Head, 1000);
  stage.Advance(1);
  EXPECT_TRUE(victim.GetEquipExist(kCap));

  EngineNotifications::RaiseKill(true);
  stage.Advance(1);
  EXPECT_FALSE(victim.GetEquipExist(kCap));
}

TEST(NpcGear, AScriptShowsAndHidesThePiecesOfItsSender) {
  PeopleStage stage;
  NpcController& npc = stage.Place();
  NpcController& other = stage.Place({2, 0, 0});
  stage.Frames(3);
  EventsManager& events = EventsManager::Instance();

  // The cap is named twice but worn once, and hiding the helmet, which he does not wear, adds
  // nothing. That leaves two pieces, one of them hidden.
  events.ThrowEvent(MissionEventType::展示装备, nullptr, &npc.Object(), {kCap, kBackpack, kCap});
  events.ThrowEvent(MissionEventType::隐藏装备, nullptr, &npc.Object(), {kBackpack, kHelmet});
  EXPECT_TRUE(IsShown(npc.GetEquipExist(kCap)));
  EXPECT_FALSE(IsShown(npc.GetEquipExist(kBackpack)));
  EXPECT_EQ(npc.npcEquipList.size(), 2u);
  EXPECT_THAT(other.npcEquipList, IsEmpty());
}

TEST(NpcGear, EverybodyHasABodyAndEveryPieceAndPropCanBeWornAndHeld) {
  PeopleStage stage;
  const ConfigManager& tables = ConfigManager::Instance();
  std::vector<NpcController*> cast;
  // The row's id is set before the first frame runs, as the body is chosen by it; a head that can
  // be found afterwards proves that the body exists.
  for (const NpcEntity& row : tables.lstNpcEntity) cast.emplace_back(&stage.Place())->npcEntityId = row.id;
  stage.Frames(3);
  for (const NpcController* const npc : cast) EXPECT_TRUE(npc->GetGuidTransformHead()) << npc->npcEntityId;

  NpcController& model = *cast.back();  // of the one build that also holds the player's guns
  for (const NpcEquipEntity& row : tables.lstNpcEquipEntity) {
    // Pieces pile up on one person, so each must also be wearable next to those before it.
    model.HandleEquip(row.id, true);
    EXPECT_TRUE(IsShown(model.GetEquipExist(row.id))) << row.name;
  }
  for (const auto& slot : NpcPropManager::Instance().GetEquipElements(NpcModel::Man_Player)) {
    model.propId = slot.propId;
    model.ChangeAnim(slot.propAnims.front());
    const Ref<SceneObject> held = model.npcModelCtrl->curPropCtrl->propModel;
    ASSERT_TRUE(held && held->IsActive()) << slot.propId;
    const bool isCatalogueGun = tables.GetNpcPropEntity(slot.propId)->pvp;
    const bool fires = std::ranges::any_of(
        slot.propAnims, [](const std::string& id) { return id == "301" || id == "302" || id == "303"; });
    // Read "not fires, or ..." as "if it fires, then ...": a prop with a shooting clip needs a
    // muzzle, and also either a catalogue entry or a type other than Normal.
    EXPECT_TRUE(!fires || held->Descendant("muzzle")) << slot.propId;
    EXPECT_TRUE(!fires || isCatalogueGun || NpcContent::TypeByProp(slot.propId) != NpcType::Normal)
        << slot.propId << " would fire without a sound";
    model.ChangeAnim("616");  // ducking, with empty hands unless he never puts it down
    // Compares two truths: the prop stays visible exactly when the ducking clip is among its own
    // clips.
    EXPECT_EQ(held->IsActive(), std::ranges::count(slot.propAnims, "616") > 0) << slot.propId;
  }
}

TEST(NpcGear, AShootingClipSendsOneBulletThatArrivesAfterTheSameTimeFromAnywhere) {
  const struct {
    float distance;
    const char* held;
    std::vector<std::string> worn;
  } cases[] = {{3, "109", {}}, {90, "109", {}}, {90, "", {kSlungRifle}}};
  // Each case gets a stage of its own, so no bullet, person or gun is left over from the one
  // before.
  for (const auto& [distance, held, worn] : cases) {
    PeopleStage stage;
    NpcController& sniper = stage.Place();
    sniper.propId = held;
    sniper.defaultEquips = worn;
    sniper.killTarget = &stage.Place({0, 0, distance}).Object();
    stage.Frames(3);
    int arrivals = 0;
    sniper.npcModelCtrl->hitCallback = [&] { ++arrivals; };

    sniper.ChangeAnim("303");  // fires after 0.15 seconds
    EXPECT_EQ(sniper.CheckEquipSniperGun(), worn.empty());
    stage.Advance(0.4);
    // The shot falls at 0.15 seconds and the bullet has not arrived at 0.4 but has at 0.55. The
    // flight therefore lasts between 0.25 and 0.4 seconds, for 3 m as well as for 90 m.
    EXPECT_EQ(arrivals, 0);
    stage.Advance(0.15);
    EXPECT_EQ(arrivals, 1);
    stage.Advance(1);
    // A further second passes to show that the clip does not fire again.
    EXPECT_EQ(arrivals, 1);
  }
}

TEST(NpcGear, AFistPassesThroughItsOwnerAndStrikesAnotherOnce) {
  PeopleStage stage;
  NpcController& boxer = stage.Place();
  NpcController& victim = stage.Place({0, 0, 0.6f});
  boxer.meleeAtk = 10;
  stage.Frames(3);
  NpcAttackTrigger& fist = boxer.Object().AddChild("Fist").Add<NpcAttackTrigger>();
  fist.Object().SetLocalPosition({0, 1.2f, 0});
  fist.Object().layer = Layer_Prop;
  fist.Init(boxer);
  fist.SetCollider("101", 0);
  stage.Advance(0.2);
  // The fist already reaches the victim here, but nothing happens until its collider is enabled.
  EXPECT_EQ(victim.curHp, 100);

  fist.collider->SetEnabled(true);
  stage.Advance(0.2);
  // The contact lasts for the whole 0.2 seconds and still costs one blow: 100 - 10 = 90.
  EXPECT_EQ(victim.curHp, 90);
  EXPECT_EQ(boxer.curHp, 100);
}

TEST(NpcAnimation, AnIdChoosesTheClipAndTheSpeed) {
  PeopleStage stage;
  NpcController& npc = stage.Place();
  npc.defaultAnimId = "611";
  stage.Frames();
  EXPECT_EQ(npc.animator->ClipName(), "611");  // in the very first picture
  stage.Frames(2);

  for (const auto& [id, speed] :
       {std::pair{"205", 1.5f}, {"803", 3.0f}, {"2103", 0.0f}, {"701", 1.0f}, {"401", 0.0f}}) {
    npc.ChangeAnim(id);
    // One frame is enough for the new clip and its speed to take effect; ids such as 2103 and 401
    // stand still with speed 0.
    stage.Frames();
    EXPECT_EQ(npc.animator->ClipName(), id);
    EXPECT_EQ(npc.CurMoveSpeed(), speed) << id;
  }
}

TEST(NpcAnimation, NeighboursDoNotMoveInStep) {
  PeopleStage stage;
  const NpcController& one = stage.Place();
  const NpcController& other = stage.Place();
  stage.Advance(1);
  // Both stand in the same place and play the same default clip, so in step their heads would have
  // an angle of 0 between them.
  EXPECT_GT(Angle(one.GetGuidTransformHead()->Rotation(), other.GetGuidTransformHead()->Rotation()), 1);
}

}  // namespace
