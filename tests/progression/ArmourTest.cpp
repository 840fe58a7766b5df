/*
 * Dresses the player through EquipmentManager and compares what he wears, his figures and the
 * meshes built for them. Worn pieces are passed around as ids joined by asterisks, which Wear puts
 * on one after another and IdsOf writes back. Levels and percentages then feed the hit points,
 * attack, defence and fight power. The later tests create figures, whose meshes are told apart by
 * address, triangle count or vertex positions.
 */
#include <gmock/gmock.h>

#include <array>
#include <set>

#include "engine/animation/Animator.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/arsenal/armour/EqimentPlayerCtrl.h"
#include "game/core/notifications/ChangeXGQCallback.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/player/PlayerCG.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "tests/support/GameTest.h"

namespace {

class Armour : public testing::Test, public GameTest {
 protected:
  void Wear(std::string_view ids) {
    for (const std::string& id : Split(ids, '*')) armour.SetChange(id);
  }

  static std::string IdsOf(const auto& pieces) {
    std::vector<std::string> ids;
    for (const auto& piece : pieces) {
      // The loop variable is a reference, and is_pointer is false for a reference even if it
      // refers to a pointer. Without the decay, lists of pointers would take the other branch and
      // not compile.
      if constexpr (std::is_pointer_v<std::decay_t<decltype(piece)>>) {
        ids.push_back(piece->id);
      } else {
        ids.push_back(piece.id);
      }
    }
    return Join(ids, "*");
  }

  // Returns the renderer's own mesh, not a copy, so two results can be compared by address. The
  // figure must have a skinned renderer, as nothing here checks for null.
  static const Mesh& MeshOf(const SceneObject* figure) { return *figure->FindBelow<SkinnedMeshRenderer>()->mesh; }

  // Bases are constructed before members, so GameTest has set the game up when this is bound. The
  // tests here do not restart the game, which might leave the reference stale.
  EquipmentManager& armour = EquipmentManager::Instance();
};

TEST_F(Armour, ClothesReplaceAndAThirdModifierAsks) {
  int questions = 0;
  EngineNotifications::ChangeXGQCallback.Add(&armour, [&] { ++questions; });
  EXPECT_EQ(armour.GetCurEquipments(), "1*101*201*301");
  // 103 takes the place of 101, and 401 and 404 fill the two modifier places. 414 finds none free,
  // so it is remembered in SelectItemID and the callback asks once instead of replacing anything.
  Wear("401*103*404*414");
  EXPECT_EQ(armour.GetCurEquipments(), "1*103*201*301*401*404");
  EXPECT_EQ(questions, 1);
  EXPECT_EQ(armour.SelectItemID, 414);

  // The answer names the place: 414 goes into the first and pushes out 401.
  armour.ChangeXiugaiqi("414", BeWearingType::修改器1);
  Wear("nonsense*999");
  EXPECT_EQ(armour.GetCurEquipments(), "1*103*201*301*414*404");
}

TEST_F(Armour, LevelsRaiseValuesAndOpenExtras) {
  const int damage = WeaponManager::Instance().GetCurDamage();
  EXPECT_EQ(armour.GetHPShow(), 100 + 10 + 25 + 10);
  EXPECT_EQ(armour.GetAllFightPower(), damage + 343 + 4 * 20);

  Wear("3*414");
  EXPECT_EQ(armour.GetEquiment_Allproperty_List("3").front().type, AttributeprimeType::暴击伤害百分比);
  EXPECT_EQ(armour.GetAttackShow(), damage * 108 / 100);
  for (int level = 0; level < 2; ++level) armour.UpgradeEquipment("3");
  // The percentage applies to the whole sum and the fraction is dropped: 179 * 106 / 100 = 189.
  // The third level also opens an extra 25, which makes 211 and then 223.
  EXPECT_EQ(armour.GetHPShow(), (100 + 44 + 25 + 10) * 106 / 100);
  EXPECT_EQ(armour.GetUpgradePrice("3").diamonds, 5);
  EXPECT_EQ(armour.GetUpgradePrice("3").tokens, 1900);
  armour.UpgradeEquipment("3");
  EXPECT_EQ(armour.GetHPShow(), (100 + 51 + 25 + 25 + 10) * 106 / 100);

  // Two of these four raises reach level 5 and the rest change nothing.
  for (int level = 0; level < 4; ++level) armour.UpgradeEquipment("3");
  EXPECT_EQ(armour.GetDataLevel("3"), 5);
  EXPECT_EQ(armour.GetUpgradePrice("3").tokens, 0);
  EXPECT_EQ(armour.GetEquipFightPower("3"), 110 + 5 * 26);
}

TEST_F(Armour, PercentagesCountForWhatIsWonAndForTheHarmThatIsHeldBack) {
  const int plain = 3 + 4;
  EXPECT_EQ(armour.GetDefenceShow(), plain);
  EXPECT_FLOAT_EQ(armour.DamageThrough(257), 250);
  Wear("412");
  // The percentage works on 250 plus the plain defence, and the 250 is taken off again afterwards:
  // 1.04 * 257 = 267.28, cut to 267, shows 17. Applied to the plain 7 alone, four per cent would
  // vanish in the rounding.
  EXPECT_EQ(armour.GetDefenceShow(), static_cast<int>(1.04 * (250 + plain)) - 250);
  Wear("413");
  // 5045 is the 5000 passed in plus the 45 hit points of the clothes, before the three per cent
  // are added.
  EXPECT_EQ(armour.HitPointsOf(5000), static_cast<int>(1.03 * 5045));

  Wear("7");
  EXPECT_EQ(armour.EquipmentSuitTokenGetAdd(), 0);
  for (int level = 0; level < 5; ++level) armour.UpgradeEquipment("7");
  EXPECT_FLOAT_EQ(armour.EquipmentSuitTokenGetAdd(), 0.05f);
}

TEST_F(Armour, OnlyAWholeSuitIsASeries) {
  using enum SeriesType;
  for (const auto& [head, series] :
       {std::pair("5", Tolvane), {"6", Morvask}, {"7", 小伙}, {"13", 圣诞老人}, {"12", 雪人}}) {
    Wear(IdsOf(armour.GetSuitList(head)));
    EXPECT_EQ(armour.WornSeries(), series) << head;
    EXPECT_EQ(armour.EquipmentSuitTokenGetAdd() > 0, series == 圣诞老人) << head;
    EXPECT_EQ(armour.EquipmentSuitRPGDamageGet() > 0, series == 雪人) << head;
  }
  Wear("202*401");
  EXPECT_EQ(armour.WornSeries(), None);
  // Three pieces of the last suit still count, which is not enough for the series.
  EXPECT_EQ(armour.CheckNowhaveSertype("12"), 3);
  // A suit can be looked up from any of these pieces, not just the head, and the piece asked for
  // comes first.
  EXPECT_EQ(IdsOf(armour.GetSuitList("103")), "103*12*202*312");
}

TEST_F(Armour, TheWardrobeListsTheOwnedFirstThenTheBest) {
  for (const char* id : {"9", "2", "4"}) armour.UnlockEquipment(id);
  armour.UpgradeEquipment("4");
  // The three unlocked pieces lead the list, though not in the order of unlocking. Piece 1, worn
  // from the start, is left out.
  EXPECT_EQ(IdsOf(armour.GetTypeOfEqipmentList(EquimentType::头部)), "4*2*9*5*6*7*12*13*3*8");
  EXPECT_TRUE(armour.CheckEquiment("2"));
  EXPECT_FALSE(armour.CheckEquiment("9"));

  armour.SetNewFalse(EquimentType::头部);
  EXPECT_FALSE(armour.ReturnEquimentHaveNew(EquimentType::头部));
  armour.UnlcokTolvane();
  EXPECT_TRUE(armour.ReturnEquimentHaveNew(EquimentType::头部));
  for (const EquipmentEntity* const piece : armour.GetSuitList("5")) {
    EXPECT_TRUE(armour.CheckEquipmentIsUnlock(piece->id)) << piece->id;
  }
}

TEST_F(Armour, OtherPlayersSuitsAreMadeWhole) {
  // A 0 marks a place left empty and is valid, so such a string comes back unchanged.
  for (const char* sound : {"1*101*201*301", "0*102*0*301*499"}) EXPECT_EQ(armour.GetEquipFix(sound), sound);
  // One bad element condemns the whole string: unknown ids, letters, empty places, a minus sign or
  // a number too long for an int. The result is then the same complete suit each time.
  for (const char* bad : {"1*999", "1*150", "1*4x1", "", "1**301", "-401", "99999999999999"}) {
    EXPECT_EQ(armour.GetEquipFix(bad), "3*104*205*302*414*406") << bad;
  }
  // 102 is dropped because 104 already covers the top, the modifier 401 is left out as well, and 1
  // and 301 fill the gaps. A bar separates alternatives, of which one is picked.
  EXPECT_EQ(IdsOf(armour.GetRandomSuit("104,205,401,102")), "104*205*1*301");
  EXPECT_THAT(IdsOf(armour.GetRandomSuit("2,102,202,302|3")), testing::AnyOf("2*102*202*302", "3*101*201*301"));
  EXPECT_EQ(MeshOf(armour.GetPlayerSuitPlayer("0*x*401")).TriangleCount(), MeshOf(armour.InitPlayer()).TriangleCount());
}

TEST_F(Armour, AMeshIsUsedAgainOnlyWhenItsFigureIsGone) {
  SceneObject* const first = armour.InitPlayer();
  const Mesh* const firstMesh = &MeshOf(first);
  const int plain = firstMesh->TriangleCount();
  EXPECT_NE(&MeshOf(armour.CreateSuitPlay(armour.GetSuitList("12"))), firstMesh);
  EXPECT_EQ(firstMesh->TriangleCount(), plain);

  // Passing a figure dresses it again in place, and the old renderer must not stay behind beside
  // the new one.
  armour.CreateSuitPlay(armour.GetSuitList("6"), first);
  EXPECT_NE(MeshOf(first).TriangleCount(), plain);
  EXPECT_EQ(first->FindAllBelow<SkinnedMeshRenderer>().size(), 1u);
  Destroy(*first);
  // No frame runs after Destroy, so the mesh has to be free for the next figure at once.
  EXPECT_EQ(&MeshOf(armour.InitPlayer()), firstMesh);
}

TEST_F(Armour, ASkeletonGrowsTheBonesThatOnlyGlovesHave) {
  const SceneObject* const tips = armour.InitPlayer()->Descendant("left_fingertips");
  ASSERT_TRUE(tips);
  EXPECT_EQ(tips->Parent()->name, "left_fingers");
}

TEST_F(Armour, TheShootersArmsWearTheColoursOfEachTopAndOfEachPairOfGloves) {
  std::set<std::array<float, 3>> seen;
  for (const EquipmentEntity& piece : ConfigManager::Instance().lstEquipmentEntity) {
    const EquimentType type = EquipmentManager::GetEquimentType(piece.id);
    if (type != EquimentType::上衣 && type != EquimentType::手套) continue;
    armour.SetChange(piece.id);
    Material& material = CloneTemplate("Prefabs/Player/PlayerArm_01")->FindBelow<SkinnedMeshRenderer>()->OwnMaterial();
    const Color color = material.GetColor(type == EquimentType::上衣 ? "_Sleeves" : "_Gloves");
    EXPECT_GT(color.a, 0) << piece.Path;
    // Tops and gloves share one set, so a pair of gloves may not repeat the colour of a top
    // either.
    EXPECT_TRUE(seen.insert({color.r, color.g, color.b}).second) << piece.Path;
  }
  EXPECT_GE(seen.size(), 20u);
}

TEST_F(Armour, ABodyInACutSceneWearsWhatThePlayerWears) {
  Wear("12*106");
  // The empty list leaves the body without clothes of its own; PlayerCG has to put them on within
  // two frames.
  SceneObject* const body = armour.CreateSuitPlay({});
  body->Add<PlayerCG>();
  Frames(2);
  EXPECT_EQ(MeshOf(body).positions, MeshOf(armour.InitPlayer()).positions);
}

TEST_F(Armour, BelowTheHatIsTheLeadsFaceButNotInAMask) {
  const auto cornersOf = [this](const char* lead, const char* hat) {
    PlayerRoleMgr::Instance().SetlectId(lead);
    // Only the hat is passed, so a difference in the vertex count comes from the head of the
    // chosen lead.
    return MeshOf(armour.CreateSuitPlay({EquipmentManager::GetEntity(hat)})).positions.size();
  };
  EXPECT_NE(cornersOf("1", "2"), cornersOf("2", "2"));
  EXPECT_EQ(cornersOf("1", "6"), cornersOf("2", "6"));
}

TEST_F(Armour, AFiguresTurnEndsByItselfAndDoesNotEndTheNext) {
  using enum EqimentPlayerCtrl::State;
  EqimentPlayerCtrl& figure = *armour.InitPlayer()->Find<EqimentPlayerCtrl>();
  figure.Init(SeriesType::Morvask);
  figure.ChangeState(SPECAIL);
  Advance(0.5);
  EXPECT_EQ(figure.PlayerAni->ClipName(), "special_2");
  // The turn starts while the special move is still playing. Its end must not send the figure back
  // to idle early.
  figure.ChangeState(SPIN);
  Advance(0.5);
  EXPECT_EQ(figure.PlayerAni->ClipName(), "spin");
  Advance(3);
  EXPECT_EQ(figure.curState, IDLE);
  EXPECT_EQ(figure.PlayerAni->ClipName(), "fidle");
}

TEST_F(Armour, AWeaponInTheHandHasItsGripInThePalm) {
  EqimentPlayerCtrl& figure = *armour.InitPlayer()->Find<EqimentPlayerCtrl>();
  figure.EquipWeapon("208");
  const SceneObject& palm = *figure.PlayerAni->Bone("right_prop");
  // The corner 1, 1, 1 moves with rotation and scale as well as position, so comparing it tests
  // more than the two origins would.
  EXPECT_LT(Distance(figure.weaponObj->ToWorld(Vec3::One), palm.ToWorld(Vec3::One)), 0.01f);
}

}  // namespace
