#include "game/menus/profile/EvaluationWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/GameManager.h"
#include "game/sdk/QZSDKManager.h"

void EvaluationWindow::ShowIfDue() {
  GameManager& player = GameManager::Instance();
  if (!player.CanShowEvaluationWindow()) return;
  player.SetCanShowEvaluationWindow(false);
  ShowPanel(PanelName::EvaluationWindow);
}

void EvaluationWindow::OnInit() {
  GetChild("btn_later").SetClick([this] { Dismiss(); });
  GetChild("btn_rate").SetClick([this] {
    QZSDKManager::Instance().OpenStorePage();
    Dismiss(UISound::Click);
  });
}
