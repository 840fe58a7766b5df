/*
 * Every run of DoLogic flips the status and hands it to the animator, and the single row that
 * counts as a radio also causes panic and gets the outline.
 */
#include "game/npc/sceneprops/SceneSwitchPropController.h"

#include "engine/animation/Animator.h"

namespace {

constexpr int kRadioRow = 600;

}  // namespace

void SceneSwitchPropController::DoLogic() {
  curStatus = curStatus == Status::ON ? Status::OFF : Status::ON;
  ShowStatus();
  if (IsRadio()) MakePanic();
}

void SceneSwitchPropController::ShowTips() {
  if (showTips && IsRadio()) ShowOutline();
}

bool SceneSwitchPropController::IsRadio() const { return RowNumber() == kRadioRow; }

void SceneSwitchPropController::ShowStatus() {
  if (animator) animator->SetInteger("status", static_cast<int>(curStatus));
}
