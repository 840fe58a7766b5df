/*
 * Hooks the window's buttons and transitions to the mission's state. Continue plays the fade and
 * the countdown together, and at the countdown's end removes the window and sets the state to
 * Sniping. Quit leaves for the menus, while RestartGame closes the window if the mission accepts
 * the restart.
 */
#include "game/modes/racing/windows/RacingPauseWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/GameMode.h"
#include "game/results/MissionExit.h"

namespace {

constexpr float kPauseTransitionSpeed = 1.5f;

}  // namespace

void RacingPauseWindow::OnInit() {
  GetChild("btn_quit").SetClick(this, &RacingPauseWindow::Quit);
  GetChild("btn_continue").SetClick(this, &RacingPauseWindow::Continue);
  GetChild("btn_restart").SetClick([this] {
    PlaySound(UISound::Click);
    RestartGame();
  });
  GetTransition("show").speed = GetTransition("fade").speed = kPauseTransitionSpeed;

  ui::Transition& countdown = GetTransition("countdown");
  for (const char* const tick : {"soundStart_1", "soundStart_2", "soundStart_3"}) {
    countdown.SetHook(tick, [] { PlaySound(UISound::RacingPauseCountDown); });
  }
  countdown.SetHook("soundStart_4", [] { PlaySound(UISound::RacingUICountDown); });
}

void RacingPauseWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
}

// From now on touches go past the window, so that a thumb can be on its arrow when the car moves again.
void RacingPauseWindow::Continue() {
  PlaySound(UISound::Click);
  mainUI->SetTouchable(false);
  GetTransition("fade").Play();
  // The state waits for the end of the countdown, so nothing that asks for Sniping resumes while
  // it is still ticking.
  GetTransition("countdown").Play([this] {
    DestoryCurPanel();
    MissionExit::SetState(MissionState::Sniping);
  });
}

void RacingPauseWindow::Quit() {
  PlaySound(UISound::Cancel);
  // A second tap can't call the way out twice.
  mainUI->SetTouchable(false);
  MissionExit::ToMenus(CurrentMode().rules.wayBack);
}

void RacingPauseWindow::RestartGame() {
  // When the restart is refused, the window stays and the player can still continue or quit.
  if (MissionExit::Restart({ItemType::Ticket, 1})) DestoryCurPanel();
}
