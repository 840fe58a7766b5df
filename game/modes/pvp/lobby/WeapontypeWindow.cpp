/*
 * Offers the way to the weapon library when StartMatch has turned down the current weapon.
 */
#include "game/modes/pvp/lobby/WeapontypeWindow.h"

#include "engine/ui/Ui.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/PVPPanel.h"

void WeapontypeWindow::OnInit() {
  GetChild("box/btn_quxiao").SetClick([this] { Dismiss(); });
  GetChild("box/btn_shenji").SetClick([this] {
    PlaySound(UISound::Click);
    FairyUIManager::Instance().ShowWeaponLibrary(TiaoZhuanType::PVPToWeapon, WeaponType::Sniper);
    // The lobby lies beneath this window and is hidden too, or it would stay open.
    HidePanel(PanelName::PVPPanel);
    DestoryCurPanel();
  });
}

void WeapontypeWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
}
