/*
 * Opens each built window in a game of its own at 960 x 720, then widens the screen to 1680 x 720
 * under it, and inspects it at both sizes for misplaced buttons, unfilled texts and faults in any
 * language.
 */
#include <gmock/gmock.h>

#include "engine/render/RenderWorld.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Probe.h"
#include "game/ui/FairyUIManager.h"
#include "tests/support/TextProof.h"
#include "tests/support/WindowOpenings.h"

namespace {

// What the log doesn't tell: a text with an unfilled place, a button beyond the screen's edge.
void ExpectSound(ui::Object& object, bool mayHide) {
  if (!object.IsShown()) return;
  // Handed down to the children: what can't be touched, or lies in a scroller, may stand beyond
  // the edge.
  mayHide = mayHide || !object.Touchable();
  EXPECT_THAT(ui::TextOf(object).value_or(""), testing::Not(testing::HasSubstr("{0"))) << object.Path();
  if (object.IsControl() && object.Listens(ui::Trigger::Click) && !mayHide) {
    // Only the middle counts, so a button may stick out by less than half.
    const Vec2 middle = object.CenterIn(Ui().Root());
    EXPECT_TRUE(middle.x > 0 && middle.y > 0 && middle.x < Ui().Size().x && middle.y < Ui().Size().y)
        << object.Path() << " is off the screen";
  }
  if (const auto* const panel = dynamic_cast<ui::Panel*>(&object)) {
    for (ui::Object* const child : panel->Children()) ExpectSound(*child, mayHide || panel->GetScroller());
  }
}

void Inspect(PanelName::Id panel) {
  const Ref<ui::Panel> window = FairyUIManager::Instance().GetPanelObj(panel);
  if (!window) return;
  ExpectSound(*window, false);
  for (const std::string& fault : ProofreadInEveryLanguage(*window)) ADD_FAILURE() << fault;
}

// A missing object, text or picture is an error in the log.
TEST(EveryWindow, OpensWholeAndFitsTheNarrowestAndTheWidestScreen) {
  constexpr int kFourToThree = 960;
  constexpr int kTwentyOneToNine = 1680;
  for (const PanelName::Id panel : BuiltWindows()) {
    SCOPED_TRACE(Format("{0}", panel));
    // Made anew each time, so that no window meets what an earlier one left behind.
    GameTest game;
    Rendering().SetScreenSize(kFourToThree, 720);
    game.Frames();
    GoToPlaceOf(game, panel);
    OpenWindow(panel);
    game.Frames();
    EXPECT_TRUE(FairyUIManager::Instance().PanelIsShow(panel))
        << "it doesn't stay open: does it need a line in Openings?";
    game.Advance(1.5);
    Inspect(panel);
    SCOPED_TRACE("on a wide screen");
    // The window stays open and has to adapt; two frames pass before it's inspected again.
    Rendering().SetScreenSize(kTwentyOneToNine, 720);
    game.Frames(2);
    Inspect(panel);
    EXPECT_THAT(game.TakeErrors(), testing::IsEmpty());
  }
}

}  // namespace
