/*
 * Plays the curtain's show and hide transitions and runs the callbacks of its `CGPanelItem` before
 * and after each. Hiding begins with the BlackScreenEnd notification or, with autoClose, half a
 * second after the show transition has ended.
 */
#include "game/hud/CGPanel.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/core/notifications/BlackScreenEnd.h"
#include "game/ui/records/CGPanelItem.h"

namespace {

constexpr float kCoveredSeconds = 0.5f;

// By value: the step may show the window anew, which replaces the record that holds it.
void Run(std::function<void()> step) {
  if (step) step();
}

}  // namespace

void CGPanel::OnAddEvent() {
  EngineNotifications::BlackScreenEnd.Add(this, [this] {
    if (Object().IsActiveInHierarchy()) HideCurPanel();
  });
}

void CGPanel::DoShowAnimation() {
  item = Argument<CGPanelItem>();
  if (!item) item = std::make_shared<CGPanelItem>();
  FairyUIBase::DoShowAnimation();
  StopAllRoutines();
  GetTransition("hide").Stop();
  Run(item->showStart);
  GetTransition("show").Play([this] {
    if (item->autoClose) StartRoutine(OpenByItself());
    Run(item->showComplete);
  });
}

void CGPanel::DoHideAnimation() {
  StopAllRoutines();
  // Emptied as it is taken, so a second hide of the same record doesn't run the step again;
  // `hideComplete` below is treated likewise.
  Run(std::exchange(item->hideStart, {}));
  GetTransition("hide").Play([this] {
    FairyUIBase::DoHideAnimation();
    Run(std::exchange(item->hideComplete, {}));
  });
}

Routine CGPanel::OpenByItself() {
  co_await Wait::Seconds(kCoveredSeconds);
  HideCurPanel();
}
