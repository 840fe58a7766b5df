/*
 * Shows a countdown to a board's settle time, or hides the clock when the period is over.
 */
#include "game/ui/pieces/SeasonClock.h"

#include "engine/ui/Ui.h"
#include "game/progression/modes/RankMgr.h"
#include "game/ui/pieces/Countdown.h"

namespace SeasonClock {

void Show(ui::Panel& clock, RankMode board, std::function<void()> ended) {
  ui::Text& time = clock.Child<ui::Text>("text_time");
  clock.SetVisible(!RankMgr::IsPeriodOver(board));
  // An earlier Show may have left a countdown on this text.
  if (RankMgr::IsPeriodOver(board)) return Countdown::Stop(time);

  const auto hide = [&clock, ended = std::move(ended)] {
    // Hidden before `ended` runs, so that an `ended` that shows the clock again has the last word.
    clock.SetVisible(false);
    if (ended) ended();
  };
  Countdown::Show(time, {.end = RankMgr::GetSettleTime(board), .form = Countdown::Form::AllUnits, .ended = hide});
}

}  // namespace SeasonClock
