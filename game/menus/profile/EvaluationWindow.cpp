#include "game/menus/profile/EvaluationWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/GameManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/panels/EvaluationWindow.h"

bool EvaluationWindow::ShowIfDue() {
  GameManager& player = GameManager::Instance();
  if (!player.CanShowEvaluationWindow()) return false;
  player.SetCanShowEvaluationWindow(false);
  ShowPanel(PanelName::EvaluationWindow);
  return true;
}

void EvaluationWindow::OnInit() {
  GetChild("btn_later").SetClick([this] { Dismiss(); });
  GetChild("btn_rate").SetClick([this] {
    QZSDKManager::Instance().OpenStorePage();
    Dismiss(UISound::Click);
  });
}
