/*
 * Shows the board of one match mode at a time, beginning with solo. The opening and both buttons
 * go through Request, which marks the chosen button and has the board filled.
 */
#include "attic/modes/pvp/PvpRankWindow.h"

#include "engine/ui/Ui.h"
#include "game/menus/boards/BoardView.h"
#include "game/ui/panels/BuyBgWindow.h"

void PvpRankWindow::OnInit() {
  GetChild("btn_close").SetClick([this] {
    PlaySound(UISound::Cancel);
    HideCurPanel();
  });
  GetChild("btn_one").SetClick([this] {
    PlaySound(UISound::Set);
    Request(RankMode::PVP_Solo);
  });
  GetChild("btn_more").SetClick([this] {
    PlaySound(UISound::Set);
    Request(RankMode::PVP_Multi);
  });
}

void PvpRankWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  Request(RankMode::PVP_Solo);
  GetTransition("show").Play();
}

void PvpRankWindow::Request(RankMode mode) {
  GetChild<ui::Button>("btn_one").SetSelected(mode == RankMode::PVP_Solo);
  GetChild<ui::Button>("btn_more").SetSelected(mode == RankMode::PVP_Multi);
  // Opened before the board is asked, so that even an immediate answer finds the panel there to
  // hide.
  ShowPanel(PanelName::BuyBgWindow);
  BoardView::Of(GetChild("com_board")).Show(mode, [] { HidePanel(PanelName::BuyBgWindow); });
}
