/*
 * Turns the mission's remaining time into a minutes-and-seconds label, rewriting it when the whole
 * second changes and sounding a tick through the last ten.
 */
#include "game/hud/displays/TimeLeft.h"

#include <algorithm>
#include <utility>

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/mission/MainController.h"

namespace {

constexpr int kTickingSeconds = 10;

// Rounded up, so 0.2 seconds still reads 1, and a clock run below zero reads 0.
int SecondsLeft() { return std::max(CeilToInt(MainController::Instance->missionTime), 0); }

}  // namespace

void TimeLeft::Init(ui::Label& clock) { label = &clock; }

void TimeLeft::Show() {
  const bool hasLimit = MainController::Instance && MainController::Instance->missionTime > 0;
  label->SetVisible(hasLimit);
  // No real count is negative, so the next frame writes the text. Being lower than any count, -1
  // also keeps that first writing silent.
  secondsShown = -1;
}

void TimeLeft::OnFrame() {
  if (!MainController::Instance || !label->IsShown()) return;
  const int seconds = SecondsLeft();
  const int before = std::exchange(secondsShown, seconds);
  if (seconds == before) return;
  const bool isHurry = seconds <= kTickingSeconds;
  label->SetTitle(Format("{0}:{1:00}", seconds / 60, seconds % 60));
  label->GetController("hurry").SetPage(isHurry);
  if (isHurry && before > seconds) AudioManager::Instance().PlaySound(UISound::CountDown);
}
