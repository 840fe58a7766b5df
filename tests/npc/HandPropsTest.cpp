/*
 * Follows what people hold or wear from the living hand to the ground and on to its removal. The
 * fixture arms a person, plays a clip that uses the prop and kills him, keeping a reference to the
 * prop that turns null once the prop is destroyed. The tests read that reference, the prop's
 * resting place, or the bend of the fingers around it.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "engine/render/MeshRenderer.h"
#include "game/core/GameController.h"
#include "game/core/notifications/ClearUnloadedProp.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NpcEquipEntity.h"
#include "game/npc/NpcContent.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcEquip.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcPropController.h"
#include "game/npc/NpcPropManager.h"
#include "tests/support/PeopleStage.h"

namespace {

class HandProps : public testing::Test, public PeopleStage {
 protected:
  // What he held.
  Ref<SceneObject> ShootOneWith(std::string_view propId) {
    holder = &Place();
    holder->propId = propId;
    // The prop id has to be set before these frames, and the clip chosen below is one listed for
    // that prop, so that the prop is in his hand when he is hit.
    Frames(3);
    for (const auto& slot : NpcPropManager::Instance().GetEquipElements(holder->npcModelCtrl->GetModelType())) {
      if (slot.propId == propId) holder->ChangeAnim(slot.propAnims.front());
    }
    // Taken before the blow, because the prop leaves its holder when he dies.
    const Ref<SceneObject> held = holder->npcModelCtrl->curPropCtrl->propModel;
    holder->OnHit({.damage = 1e6, .hitType = HitType::Bomb});
    Advance(1);
    return held;
  }

  // The person armed last; a further call of ShootOneWith replaces him.
  Ref<NpcController> holder;
};

TEST_F(HandProps, LieWhereTheyFellUntilTheirHolderIsCleared) {
  const Ref<SceneObject> rifle = ShootOneWith(NpcContent::kRifle);
  // Raised for somebody else, this must leave the rifle alone; raised for its holder below, it
  // removes the rifle at once, without a frame in between.
  EngineNotifications::RaiseClearUnloadedProp(&Place());
  Advance(4);
  ASSERT_TRUE(rifle);
  EXPECT_FALSE(rifle->IsBelow(holder->Object()));
  EngineNotifications::RaiseClearUnloadedProp(holder.Get());
  EXPECT_FALSE(rifle);
}

TEST_F(HandProps, AndAllGearComeToRestOnTheGround) {
  std::vector<NpcController*> people;
  const auto next = [&]() -> NpcController& {
    // Lays people out in rows of 60, 2 m apart, with 4 m between rows: number 61 has index 60 and
    // stands at x -60, z 4. They start 2 m up, so a thing that stays where it was worn or held
    // fails the height check below.
    const Vec3 place{static_cast<float>(people.size() % 60) * 2 - 60, 2, people.size() / 60 * 4.0f};
    return *people.emplace_back(&Place(place));
  };
  std::vector<std::pair<std::string, Ref<SceneObject>>> things;
  for (const NpcEquipEntity& row : ConfigManager::Instance().lstNpcEquipEntity) {
    NpcController& wearer = next();
    Frames();
    wearer.HandleEquip(row.id, true);
    things.emplace_back(row.name, &wearer.GetEquipExist(row.id)->Object());
  }
  for (const auto& slot : NpcPropManager::Instance().GetEquipElements(NpcModel::Man_Player)) {
    // A bomb does not outlast its holder, as a later test shows, so it has no resting place to
    // check.
    if (slot.propId == NpcContent::kBomb) continue;
    NpcController& npc = next();
    npc.npcEntityId = "501";
    npc.propId = slot.propId;
    Frames(3);
    npc.ChangeAnim(slot.propAnims.front());
    things.emplace_back(slot.propId, npc.npcModelCtrl->curPropCtrl->propModel);
  }
  for (NpcController* const npc : people) npc->OnHit({.damage = 1e6, .hitType = HitType::Npc});
  Advance(5);
  std::vector<std::string> burst;
  for (const auto& [name, thing] : things) {
    if (thing) {
      // Accepts heights from -0.2 to 1 m, which leaves room for origins that are not at the bottom
      // of a thing.
      EXPECT_NEAR(thing->Position().y, 0.4, 0.6) << name;
    } else {
      burst.push_back(name);
    }
  }
  EXPECT_THAT(burst, testing::ElementsAre("gear_pawn", "gear_dummy")) << "nobody can fall out of them";
}

// Clips bring hands to things, but leave them half open.
TEST_F(HandProps, ABroomDoesNotStandOnItsBrush) {
  NpcController& rower = Place();
  rower.propId = "136";
  Frames(3);
  rower.ChangeAnim("626");
  const SceneObject& broom = *rower.npcModelCtrl->curPropCtrl->propModel;
  rower.OnHit({.damage = 1e6, .hitType = HitType::Npc});
  Advance(2);
  const auto& shown = *broom.FindBelow<MeshRenderer>();
  Bounds whole;
  // Measures all corners in world space, since the broom's position alone would not tell whether
  // it stands or lies.
  for (const Vec3 corner : shown.mesh->positions) whole.Include(shown.Object().ToWorld(corner));
  EXPECT_LT(whole.Size().y, 0.5f);
}

TEST_F(HandProps, AreHeldByFingersThatCloseTheFartherTheThinnerTheyAre) {
  const auto holding = [&](std::string_view propId, const char* clip) -> NpcController& {
    // The last digit of the prop id serves as the x coordinate, which keeps the two holders apart.
    NpcController& npc = Place({static_cast<float>(propId[2]), 0, 0});
    npc.propId = propId;
    Frames(3);
    npc.ChangeAnim(clip);
    Advance(1);
    return npc;
  };
  const auto bent = [](const NpcController& npc, const char* fingers) {
    // The w of a unit quaternion is the cosine of half its angle, so w = 0.924 gives 2 * 22.5 = 45
    // degrees. The absolute value makes q and -q, which are the same rotation, give the same bend.
    return 2 * Degrees(std::acos(std::abs(npc.npcModelCtrl->Object().Descendant(fingers)->LocalRotation().w)));
  };
  const NpcController& rifleman = holding(NpcContent::kRifle, "104");
  const NpcController& drinker = holding("143", "623");
  EXPECT_GT(bent(rifleman, "right_fingers"), 45);
  EXPECT_GT(bent(rifleman, "left_fingers"), 45);
  EXPECT_GT(bent(drinker, "right_fingers"), 25);
  EXPECT_LT(bent(drinker, "right_fingers"), bent(rifleman, "right_fingers") - 5);
}

TEST_F(HandProps, DoNotPileUpWhereWavesComeAndABombNeverLiesAbout) {
  EXPECT_FALSE(ShootOneWith(NpcContent::kBomb));

  GameController::Instance().missionType = MissionType::Agent;
  const Ref<SceneObject> rifle = ShootOneWith(NpcContent::kRifle);
  EXPECT_TRUE(rifle);
  // In this mission type the rifle still lies there one second after the death, but goes within
  // three seconds of its holder's removal, with no notification raised.
  Destroy(holder->Object());
  Advance(3);
  EXPECT_FALSE(rifle);
}

TEST_F(HandProps, ThoseOfMatchesAreWeaponsOfTheCatalogue) {
  EXPECT_EQ(NpcContent::GetWeaponIdByProp("1101"), "101");
  EXPECT_EQ(NpcContent::GetWeaponIdByProp(NpcContent::kClub), "");
}

}  // namespace
