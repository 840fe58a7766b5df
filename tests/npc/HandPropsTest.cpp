#include <gmock/gmock.h>

#include "game/core/EngineNotifications.h"
#include "game/core/GameController.h"
#include "game/npc/NpcContent.h"
#include "game/npc/NpcController.h"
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
    Frames(3);
    for (const auto& slot : NpcPropManager::Instance().GetEquipElements(holder->npcModelCtrl->GetModelType())) {
      if (slot.propId == propId) holder->ChangeAnim(slot.propAnims.front());
    }
    const Ref<SceneObject> held = holder->npcModelCtrl->curPropCtrl->propModel;
    holder->OnHit({.damage = 1e6, .hitType = HitType::Bomb});
    Advance(1);
    return held;
  }

  Ref<NpcController> holder;
};

TEST_F(HandProps, LieWhereTheyFellUntilTheirHolderIsCleared) {
  const Ref<SceneObject> rifle = ShootOneWith(NpcContent::kRifle);
  EngineNotifications::RaiseClearUnloadedProp(&Place());
  Advance(4);
  ASSERT_TRUE(rifle);
  EXPECT_FALSE(rifle->IsBelow(holder->Object()));
  EngineNotifications::RaiseClearUnloadedProp(holder.Get());
  EXPECT_FALSE(rifle);
}

TEST_F(HandProps, DoNotPileUpWhereWavesComeAndABombNeverLiesAbout) {
  EXPECT_FALSE(ShootOneWith(NpcContent::kBomb));

  GameController::Instance().missionType = MissionType::Tower;
  const Ref<SceneObject> rifle = ShootOneWith(NpcContent::kRifle);
  EXPECT_TRUE(rifle);
  Destroy(holder->Object());
  Advance(3);
  EXPECT_FALSE(rifle);
}

TEST_F(HandProps, ThoseOfMatchesAreWeaponsOfTheCatalogue) {
  EXPECT_EQ(NpcContent::GetWeaponIdByProp("1101"), "101");
  EXPECT_EQ(NpcContent::GetWeaponIdByProp(NpcContent::kClub), "");
}

}  // namespace
