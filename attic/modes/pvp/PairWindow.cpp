/*
 * Shows the time spent searching and steps the clock each frame until something is due. The cancel
 * button and the clock both end in OnClose, which cancels the search and removes the window.
 */
#include "attic/modes/pvp/PairWindow.h"

#include "engine/base/Clock.h"
#include "engine/ui/Ui.h"
#include "game/progression/modes/PvpMgr.h"

void PairWindow::OnInit() { GetChild("btn_cancel").SetClick(this, &PairWindow::OnClose); }

void PairWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  PvpMgr::Instance().limitPvpStartGame = true;
  clock.Start();
  GetChild<ui::Text>("text_time").SetText(clock.Text());
  GetTransition("show").Play([this] { GetTransition("ring").PlayEndless(); });
}

void PairWindow::OnFrame() {
  const SearchClock::Due due = clock.Step(Time().Delta());
  GetChild<ui::Text>("text_time").SetText(clock.Text());
  if (due == SearchClock::Due::Nothing) return;
  // Giving up is reported as a failed search before OnClose cancels it; anything else due only
  // closes.
  if (due == SearchClock::Due::GivingUp) PvpMgr::Instance().FailSearch();
  OnClose();
}

void PairWindow::OnClose() {
  PvpMgr::Instance().CancelSearch();
  DestoryCurPanel();
}
