/*
 * Shows the search for opponents: each frame steps the clock, redraws the time, and then gives up
 * or runs the caller's timeAction if either is due.
 */
#include "game/modes/pvp/lobby/PvpMatchingWindow.h"

#include "engine/base/Clock.h"
#include "engine/ui/Ui.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/ui/records/PvpMatchingWindowItem.h"

void PvpMatchingWindow::OnInit() {
  GetChild("btn_close").SetClick([] {
    PlaySound(UISound::Cancel);
    PvpMgr::Instance().CancelSearch();
  });
}

void PvpMatchingWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  // While this is true, StartMatch turns down a further start.
  PvpMgr::Instance().limitPvpStartGame = true;
  clock.Start();
  GetChild<ui::Text>("text_time").SetText(clock.Text());
  GetTransition("show").Play();
}

void PvpMatchingWindow::OnFrame() {
  const SearchClock::Due due = clock.Step(Time().Delta());
  GetChild<ui::Text>("text_time").SetText(clock.Text());
  if (due == SearchClock::Due::GivingUp) return PvpMgr::Instance().FailSearch();
  const auto item = Argument<PvpMatchingWindowItem>();
  // Without an argument or an action the request is passed over, and the clock runs on to its
  // limit.
  if (due == SearchClock::Due::Request && item && item->timeAction) item->timeAction();
}
