/*
 * Adds a list of goals to FailureWindow, whose own steps run first in both OnInit and
 * DoShowAnimation.
 */
#include "attic/results/FailPanel.h"

#include "attic/results/UpgradeAdvice.h"
#include "engine/ui/Ui.h"
#include "game/core/GameController.h"
#include "game/results/CaptionView.h"

namespace {

std::vector<std::string> FailureLines() { return {"com_main", "com_second", "com_third"}; }

}  // namespace

void FailPanel::OnInit() {
  FailureWindow::OnInit();
  BindWaysOn();
}

void FailPanel::DoShowAnimation() {
  FailureWindow::DoShowAnimation();
  PresentWaysOn();
  for (const std::string& line : FailureLines()) GetChild(line).GetTransition("no").Play();
  // The advice waits until the flash has run.
  GetTransition("showFlash").Play([] { UpgradeAdvice::Give(UpgradeAdvice::FreeClip::Withhold); });
}

void FailPanel::OnLanguageChange() {
  MissionCaption caption = MissionCaption::Current();
  // Extra tasks are listed for main missions only.
  if (GameController::Instance().missionType != MissionType::Main) caption.extraTasks.clear();
  CaptionView::PresentOutcome(caption, *mainUI, FailureLines(), /*goalReached=*/false);
}

int FailPanel::RetryPrice() const {
  // A retry costs 1, except in a main mission that the player may not leave, where it is free.
  return GameController::Instance().missionType == MissionType::Main && !MayLeave() ? 0 : 1;
}
