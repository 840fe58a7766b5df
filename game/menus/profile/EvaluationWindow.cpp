/*
 * Offers two ways out: "later" only closes, "rate" opens the store page first.
 */
#include "game/menus/profile/EvaluationWindow.h"

#include "engine/ui/Ui.h"
#include "game/sdk/QZSDKManager.h"

void EvaluationWindow::OnInit() {
  GetChild("btn_later").SetClick([this] { Dismiss(); });
  GetChild("btn_rate").SetClick([this] {
    QZSDKManager::Instance().OpenStorePage();
    Dismiss(UISound::Click);
  });
}
