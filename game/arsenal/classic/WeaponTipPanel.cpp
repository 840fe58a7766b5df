/*
 * Stops the player before a start with three choices: go on as he is, look for a special weapon in
 * the library, or just close the panel. What going on means is up to the caller, who passes it as
 * yesAction in the record.
 */
#include "game/arsenal/classic/WeaponTipPanel.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/classic/WeaponTipWindowItem.h"
#include "game/core/AudioManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/records/WuqiKuWindowItem.h"

void WeaponTipPanel::OnInit() {
  GetChild("btn_strat").SetClick(this, &WeaponTipPanel::StartAnyway);
  GetChild("btn_arsenal").SetClick(this, &WeaponTipPanel::GoToLibrary);
  GetChild("btn_quit").SetClick([this] {
    AudioManager::Instance().PlaySound(UISound::Cancel);
    DestoryCurPanel();
  });
}

void WeaponTipPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetChild<ui::List>("list_infoAtt").SetCount(1);
}

void WeaponTipPanel::StartAnyway() {
  // Fetched while the panel still exists, as the action runs after it is gone.
  const auto item = Argument<WeaponTipWindowItem>();
  AudioManager::Instance().PlaySound(UISound::Click);
  DestoryCurPanel();
  // Without a record or an action the button merely closes the panel.
  if (item && item->yesAction) item->yesAction();
}

void WeaponTipPanel::GoToLibrary() {
  FairyUIManager& windows = FairyUIManager::Instance();
  // GunList treats this route as one for buying. It is set before the library is shown.
  windows.tiaoZhuanType = TiaoZhuanType::ChooseToBuyGun;
  HidePanel(PanelName::MapPanel);
  const auto library = std::make_shared<WuqiKuWindowItem>();
  library->SetWeapontype(WeaponType::Special);
  windows.ShowPanelNew(PanelName::WuqikuPanel, library);
  AudioManager::Instance().PlaySound(UISound::Click);
  DestoryCurPanel();
}
