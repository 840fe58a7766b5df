/*
 * Watches the numbers that drive a face on the rendered mesh while its owner idles, talks, raises
 * his hands, gasps or is alarmed. The tests change the person through his controller, let
 * simulated time pass and read the features back from the default mesh.
 */
#include "game/npc/Face.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/render/SkinnedMeshRenderer.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "tests/support/PeopleStage.h"

namespace {

TEST(Face, FollowsWhatItsOwnerDoesAndBlinksMeanwhile) {
  PeopleStage stage;
  NpcController& npc = stage.Place();
  const auto shown = [&] { return npc.npcModelCtrl->smr_Default->features; };
  const auto widestMouthOver = [&](float seconds) {
    float widest = 0;
    // Samples every 0.05 seconds and keeps the maximum, because a talking mouth may happen to be
    // shut at the end.
    for (float passed = 0; passed < seconds; passed += 0.05f) {
      stage.Advance(0.05);
      widest = std::max(widest, shown()[0].x);
    }
    return widest;
  };
  float lids = 0;
  // Waits at most 300 * 0.02 = 6 seconds for a blink, in steps short enough not to skip it.
  for (int moment = 0; moment < 300 && lids < 0.9f; ++moment) {
    stage.Advance(0.02);
    lids = std::max(lids, shown()[1].x);
  }
  EXPECT_GT(lids, 0.9f);
  EXPECT_LT(widestMouthOver(1), 0.01f);

  npc.ChangeAnim("605");  // talks
  EXPECT_GT(widestMouthOver(4), 0.3f);

  npc.ChangeAnim("619");  // stands with his hands up
  stage.Advance(1);
  EXPECT_GT(shown()[1].y, 0.4f);

  npc.ChangeAnim("101");
  stage.Advance(2);
  EXPECT_LT(shown()[0].x, 0.02f);
  npc.npcModelCtrl->Object().Find<Face>()->Gasp();
  stage.Advance(0.5);
  EXPECT_GT(shown()[0].x, 0.1f);
}

TEST(Face, IsWaryOnceItsOwnerHasHeardAShotThoughHeStandsAsBefore) {
  PeopleStage stage;
  NpcController& npc = stage.Place();
  npc.affectedPanicLevel = PanicLevel::Level_1;
  const auto brows = [&] { return npc.npcModelCtrl->smr_Default->features[0].w; };
  stage.Advance(1);
  npc.TryEffectedByPanic(PanicLevel::Level_3, {});
  stage.Advance(1);
  // The clip is unchanged, so the lowered brows come from the alarm and not from a new animation.
  EXPECT_EQ(npc.curAnimId, "101");
  EXPECT_NEAR(brows(), -0.5f, 0.02f);
}

}  // namespace
