/*
 * Feeds mouse, finger and text events to an input state and reads back what each frame shows of
 * them. Events gather until BeginFrame(), which NextFrame() calls before it lists the touches as
 * text.
 */
#include <gmock/gmock.h>

#include "engine/base/Text.h"
#include "engine/input/InputState.h"

namespace {

// "0 began, 1 moved"
std::string NextFrame(InputState& input) {
  // Indexed by the number of the touch's phase, so the order must match that enum.
  constexpr const char* kPhases[] = {"began", "moved", "rests", "ended", "canceled"};
  input.BeginFrame();
  std::vector<std::string> touches;
  for (const Touch& touch : input.Touches()) {
    touches.push_back(Format("{0} {1}", touch.id, kPhases[static_cast<int>(touch.phase)]));
  }
  return Join(touches, ", ");
}

TEST(Touches, ThatAreShorterThanAFrameAreNotLost) {
  InputState input;
  // Two clicks within one frame are spread over four, one phase in each.
  for (const bool down : {true, false, true, false}) input.MouseButton(down);
  for (const char* expected : {"0 began", "0 ended", "0 began", "0 ended", ""}) EXPECT_EQ(NextFrame(input), expected);
}

TEST(Touches, KeepTheirIdsAndSumTheirMovement) {
  InputState input;
  input.FingerDown(70, {0, 0});
  input.FingerDown(80, {100, 0});
  EXPECT_EQ(NextFrame(input), "0 began, 1 began");

  input.FingerUp(70, {0, 0});
  input.FingerMove(80, {103, 1});
  input.FingerMove(80, {107, 2});
  EXPECT_EQ(NextFrame(input), "0 ended, 1 moved");
  EXPECT_EQ(input.FindTouch(1)->delta, (Vec2{7, 2}));

  // The ended touch has freed id 0, which this finger takes; finger 80 keeps 1.
  input.FingerDown(90, {0, 0});
  EXPECT_EQ(NextFrame(input), "1 rests, 0 began");
  input.CancelTouches();
  EXPECT_EQ(NextFrame(input), "1 canceled, 0 canceled");
}

TEST(TypedText, GathersBetweenFramesAndLastsForOne) {
  InputState input;
  input.TypeText("Zo");
  input.TypeText("ë");
  input.BeginFrame();
  EXPECT_EQ(input.TypedText(), "Zoë");
  input.BeginFrame();
  EXPECT_EQ(input.TypedText(), "");
}

}  // namespace
