/*
 * Presents the weapon named in the record at its reduced price, beside the full one.
 * DoShowAnimation stores the id and the price, and Buy hands the same two to WeaponPurchase, so
 * the player pays what the button says. The window closes itself after a purchase, and tells the
 * caller only when the offer is turned down.
 */
#include "game/arsenal/guns/BlueWeaponRecomWindow.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/WeaponPurchase.h"
#include "game/arsenal/guns/GunRow.h"
#include "game/arsenal/stage/GunView.h"
#include "game/progression/ItemManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/pieces/DownloadPage.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/records/recomWeaponbase.h"

void BlueWeaponRecomWindow::OnInit() {
  GetChild("label_recomwindow/btn_buy").SetClick(this, &BlueWeaponRecomWindow::Buy);
  GetChild("label_recomwindow/btn_quit").SetClick([this] {
    PlaySound(UISound::Cancel);
    // Taken before the window is destroyed, so that its callback can still be called afterwards.
    const auto offer = Argument<recomWeaponbase>();
    DestoryCurPanel();
    if (offer && offer->declined) offer->declined();
  });
}

void BlueWeaponRecomWindow::DoShowAnimation() {
  const auto offer = Argument<recomWeaponbase>();
  const auto weapon = offer ? WeaponManager::Instance().GetWeaponData(offer->id) : nullptr;
  // Without a record or a known weapon there is nothing to offer, and the window goes before its
  // base is shown.
  if (!weapon) return DestoryCurPanel();
  FairyUIBase::DoShowAnimation();
  curweaponid = weapon->id;
  price = WeaponManager::PaidBack(*weapon);

  ui::Panel& popup = GetChild("label_recomwindow");
  GunRow::PresentTitle(*weapon, popup);
  PriceButton::Show(popup.Child("btn_buy"), price.currency, price.amount);
  popup.Child<ui::Label>("com_was").SetTitle(NumConversion(weapon->UnlockPrice().amount));
  // The model is put on show only once this weapon's own download is there.
  DownloadPage::Of(popup.Child("com_download")).Await(Download::OfWeapon(curweaponid), [this] {
    GunView::Of(GetChild<ui::Image>("label_recomwindow/ggraph_mode"))
        .Show(curweaponid, false, GunPanelType::BlueWeaponRecomWindow, false);
  });
}

void BlueWeaponRecomWindow::Buy() {
  PlaySound(UISound::Click);
  WeaponPurchase{.id = curweaponid,
                 .currency = price.currency,
                 .price = price.amount,
                 .asksFirst = true,
                 .bought =
                     [window = Ref(this)] {
                       // The purchase asks first and may finish after the window is gone. The Ref
                       // is then empty and nothing is closed.
                       if (window) window->DestoryCurPanel();
                     }}
      .Start();
}
