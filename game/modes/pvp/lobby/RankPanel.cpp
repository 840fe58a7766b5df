/*
 * Switches one board view and its season clock between the Solo and Multi rankings.
 */
#include "game/modes/pvp/lobby/RankPanel.h"

#include "engine/ui/Ui.h"
#include "game/menus/boards/BoardView.h"
#include "game/ui/pieces/SeasonClock.h"
#include "game/ui/records/WayIn.h"

void RankPanel::OnInit() {
  GetChild("btn_back").SetClick([this] {
    PlaySound(UISound::Cancel);
    HideCurPanel();
    ShowPanel(cameFrom);
  });
  GetChild("btn_one").SetClick([this] {
    PlaySound(UISound::Set);
    ShowBoard(RankMode::PVP_Solo);
  });
  GetChild("btn_more").SetClick([this] {
    PlaySound(UISound::Set);
    ShowBoard(RankMode::PVP_Multi);
  });
}

void RankPanel::DoShowAnimation() {
  // Without a WayIn the earlier way back stays, which at first is PVPMainPanel.
  if (const auto way = Argument<WayIn>()) cameFrom = way->from;
  FairyUIBase::DoShowAnimation();
  // Each show begins with Solo, whichever board was looked at last.
  ShowBoard(RankMode::PVP_Solo);
  GetTransition("show").Play();
}

void RankPanel::OnLanguageChange() { BoardView::Of(GetChild("com_board")).Redraw(); }

void RankPanel::ShowBoard(RankMode mode) {
  GetChild<ui::Button>("btn_one").SetSelected(mode == RankMode::PVP_Solo);
  GetChild<ui::Button>("btn_more").SetSelected(mode == RankMode::PVP_Multi);
  // Run at once, and also handed to the board view so that it can draw the clock again.
  const auto showClock = [this, mode] { SeasonClock::Show(GetChild("com_season"), mode); };
  showClock();
  BoardView::Of(GetChild("com_board")).Show(mode, showClock);
}
