/*
 * Plays a trial level in which a signal, after a delay, makes an Entrance switch on an inactive
 * child and start the tween of an active one.
 */
#include <gtest/gtest.h>

#include "engine/scene/SceneObject.h"
#include "game/mission/MainController.h"
#include "tests/support/LevelStage.h"

namespace {

TEST(Entrance, BringsWhoWaitsAndMovesWhatStandsThereSomeTimeAfterItsCue) {
  LevelStage stage;
  stage.Play(R"(<PassElement Targets="**/A"/>)", LevelStage::Person("A", "0 0 0", R"(
    <object name="Wings">
      <Entrance triggerEvents="signal:go@A" delay="1"/>
      <object name="Waiting" active="false"/>
      <object name="Standing"><TweenAnimation endValue="0 2 0" duration="0.5"/></object>
    </object>)"));
  const SceneObject& waiting = *stage.mission->Object().Descendant("Waiting");
  const SceneObject& standing = *stage.mission->Object().Descendant("Standing");
  stage.Advance(2);
  stage.Signal("A", "go");
  // The delay is 1 s and the tween 0.5 s: 0.8 s after the signal nothing has changed, and at 1.6 s
  // both are done.
  stage.Advance(0.8f);
  EXPECT_FALSE(waiting.IsActive());
  EXPECT_EQ(standing.LocalPosition().y, 0);
  stage.Advance(0.8f);
  EXPECT_TRUE(waiting.IsActive());
  EXPECT_EQ(standing.LocalPosition().y, 2);
}

}  // namespace
