/*
 * Wires three buttons: one closes the panel and runs the action it was given, one closes it and
 * opens the special weapons of the library, one only closes it.
 */
#include "attic/arsenal/WeaponTipPanel.h"

#include "attic/arsenal/WeaponTipWindowItem.h"
#include "engine/ui/Ui.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/MapPanel.h"

void WeaponTipPanel::OnInit() {
  GetChild("btn_strat").SetClick(this, &WeaponTipPanel::StartAnyway);
  GetChild("btn_arsenal").SetClick(this, &WeaponTipPanel::GoToLibrary);
  GetChild("btn_quit").SetClick([this] {
    PlaySound(UISound::Cancel);
    DestoryCurPanel();
  });
}

void WeaponTipPanel::StartAnyway() {
  const auto item = Argument<WeaponTipWindowItem>();
  PlaySound(UISound::Click);
  DestoryCurPanel();
  // A missing argument or an empty action just closes the panel.
  if (item && item->yesAction) item->yesAction();
}

void WeaponTipPanel::GoToLibrary() {
  HidePanel(PanelName::MapPanel);
  FairyUIManager::Instance().ShowWeaponLibrary(TiaoZhuanType::ChooseToBuyGun, WeaponType::Special);
  PlaySound(UISound::Click);
  DestoryCurPanel();
}
