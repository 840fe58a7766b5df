/*
 * Stages two people and checks that the guard turns to the player, that his marker follows the
 * lock-on notification, and that his death hides both the marker and the cone.
 */
#include <gtest/gtest.h>

#include "game/core/notifications/RPGLockTarget.h"
#include "game/effects/EffectController.h"
#include "game/player/PlayerController.h"
#include "tests/support/LevelStage.h"

namespace {

TEST(NpcMarks, AGuardMayFaceThePlayerAndLosesConeAndLockMarkerWhenHeDies) {
  LevelStage stage;
  stage.Play("", LevelStage::Person("Guard", "20 0 10", R"(
      <NpcController lookPlayer="true" rpgLockEffect="Lock"><viewElement show="true" scale="2 2 2"/></NpcController>
      <object name="Lock" active="false"><EffectController/></object>)") +
                     LevelStage::Person("Other", "0 0 10"));
  NpcController& guard = stage.Npc("Guard");
  const SceneObject& lock = guard.rpgLockEffect->Object();
  // Taken by position as the last child, so a child added behind the cone would be checked in its
  // place.
  const SceneObject& cone = *guard.Object().Child(guard.Object().ChildCount() - 1);
  const Vec3 toPlayer = PlayerController::Instance->Object().Position() - guard.Object().Position();
  EXPECT_LT(Angle(guard.Object().Forward(), Flat(toPlayer)), 0.1f);
  EXPECT_EQ(cone.LocalScale(), Vec3::One * 2);

  // Ends on the guard again, so the marker is lit when he is struck and his death has something to
  // switch off.
  for (NpcController* const target : {&guard, &stage.Npc("Other"), &guard}) {
    EngineNotifications::RaiseRPGLockTarget(target);
    EXPECT_EQ(lock.IsActive(), target == &guard);
  }
  stage.Strike("Guard", HitType::Bomb);
  EXPECT_FALSE(lock.IsActive() || cone.IsActive());
}

}  // namespace
