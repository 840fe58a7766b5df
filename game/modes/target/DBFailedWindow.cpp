/*
 * Shows the lost run's hits and a tip for its range, and lets the player go back to the activity
 * menu or start over; both buttons do nothing while a scene loads.
 */
#include "game/modes/target/DBFailedWindow.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/core/GameController.h"
#include "game/core/LoadingSceneManager.h"
#include "game/data/rows/TargetEntity.h"
#include "game/modes/target/TargetCtrl.h"
#include "game/results/MissionExit.h"
#include "game/results/SceneVeil.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ActivityPanel.h"

void DBFailedWindow::OnInit() {
  Object().Add<SceneVeil>();
  GetChild("btn_quit").SetClick([] {
    if (LoadingSceneManager::IsLoading()) return;
    PlaySound(UISound::Click);
    MissionExit::ToMenus(PanelName::ActivityPanel);
  });
  GetChild("btn_restart").SetClick([this] {
    if (LoadingSceneManager::IsLoading()) return;
    PlaySound(UISound::Click);
    HideCurPanel();
    MissionExit::Restart(/*price=*/0);
  });
}

void DBFailedWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  // The figures come from the run itself; without one the text keeps what it had, and the window
  // still opens.
  if (const Ref<TargetCtrl> run = TargetCtrl::Instance) {
    GetChild<ui::Text>("text_num").SetText(Format("{0}/{1}", run->validHitNum, run->targetNum));
  }
  if (const TargetEntity* const range = GameController::Instance().CurTargetEntity()) {
    // The range's id picks the tip, so a range with the id x shows the text x_trick.
    GetChild<ui::Text>("text_trick").SetTextId(range->id + "_trick");
  }
  ++FairyUIManager::Instance().IoslockActivityTime;
  GetTransition("show").Play();
  PlaySound(UISound::Fail);
}
