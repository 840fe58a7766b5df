/*
 * Binds the close button once, but the OK button at every show, because the action it hands to the
 * video ad belongs to the tip that is current at that moment.
 */
#include "game/hud/GPSWindow.h"

#include "game/sdk/AdPosition.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/records/TipItem.h"

void GPSWindow::OnInit() {
  GetChild("btn_close").SetClick([] {
    FairyUIManager::Instance().HideUseGpsWindow();
    PlaySound(UISound::Cancel);
  });
}

void GPSWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetChild("btn_ok").SetClick([tip = FairyUIManager::Instance().tipItem] {
    PlaySound(UISound::Click);
    QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kGps, tip ? tip->yesAction : nullptr);
  });
}
