/*
 * Counts down in a text by means of a component on the text's own host, so a text has one
 * countdown at most. Show stores the plan and writes at once; each frame then recomputes the time
 * left from the clock, so no error adds up. At zero the component disables itself and runs the
 * plan's callback.
 */
#include "game/ui/pieces/Countdown.h"

#include <algorithm>
#include <climits>
#include <cmath>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/core/TimeMgr.h"
#include "game/ui/FairyUIBase.h"

namespace {

// Rounds up, so 0.2 seconds left count as 1. A time that has passed gives 0, and a very long one
// stops at INT_MAX.
int WholeSecondsOf(TimeSpan left) {
  return static_cast<int>(std::clamp(std::ceil(left.TotalSeconds()), 0.0, double{INT_MAX}));
}

}  // namespace

void Countdown::Show(ui::Text& text, Plan plan) {
  if (!text) return;
  Countdown& countdown = text.Host().FindOrAdd<Countdown>();
  countdown.text = &text;
  countdown.plan = std::move(plan);
  // No real count is negative, so the next Write is sure to set the text.
  countdown.secondsShown = -1;
  countdown.SetEnabled(true);
  countdown.Write();
}

void Countdown::Stop(ui::Text& text) {
  if (text) text.Host().FindOrAdd<Countdown>().SetEnabled(false);
}

DateTime Countdown::Midnight() { return TimeMgr::Instance().NowTime().Date().AddDays(1); }

std::string Countdown::TextOf(TimeSpan left, Form form) {
  const TimeSpan whole = TimeSpan::FromSeconds(WholeSecondsOf(left));
  switch (form) {
    case Form::Hours:
      return Format("{0:D2}:{1:D2}:{2:D2}", static_cast<int>(whole.TotalHours()), whole.Minutes(), whole.Seconds());
    case Form::Minutes: return Format("{0:D2}:{1:D2}", static_cast<int>(whole.TotalMinutes()), whole.Seconds());
    case Form::Days: return Format(FairyUIBase::TranslateText("halloween_gifttime"), whole.Days(), whole.Hours());
    case Form::AllUnits:
      return Format(FairyUIBase::TranslateText("daojishi_key3"), whole.Days(), whole.Hours(), whole.Minutes(),
                    whole.Seconds());
  }
  return {};
}

void Countdown::OnFrame() {
  if (!text) return;
  Write();
  if (secondsShown > 0) return;
  // Disabled, and the callback taken out of the plan, before it is called: it may call Show on
  // this text, whose new plan must stay enabled.
  SetEnabled(false);
  if (const std::function<void()> ended = std::exchange(plan.ended, {})) ended();
}

void Countdown::Write() {
  const TimeSpan left =
      plan.onDeviceClock ? plan.end.ToUniversalTime() - DateTime::UtcNow() : TimeMgr::Instance().Until(plan.end);
  const int seconds = WholeSecondsOf(left);
  if (std::exchange(secondsShown, seconds) == seconds) return;
  text->SetText(seconds == 0 && plan.blankAtEnd ? std::string() : Format(plan.sentence, TextOf(left, plan.form)));
}
