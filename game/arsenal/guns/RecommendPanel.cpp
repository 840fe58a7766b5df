/*
 * Offers one diamond rifle at the daily price. Each show picks the weapon anew, and Refresh and
 * Buy then work on that choice. The gun is staged only once its download is ready, while the texts
 * do not wait for it. The exits share BindExit, which fades and hides this window before it opens
 * the next.
 */
#include "game/arsenal/guns/RecommendPanel.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/WeaponPurchase.h"
#include "game/arsenal/guns/GunRow.h"
#include "game/arsenal/stage/GunView.h"
#include "game/core/ConstsHelper.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/pieces/DownloadPage.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/pieces/StatBar.h"

namespace {

// The pages of "type".
enum DailyPage { kOnSale, kSold = 2 };

// Both the button's label and the purchase take the price from here, so the player pays what is
// shown.
int DailyPrice(const WeaponData& weapon) { return WeaponPurchase::DailyPrice(weapon.GetUnlockPrice().diamond); }

}  // namespace

void RecommendPanel::OnInit() {
  GunView::Of(GetChild<ui::Image>("ggragh_mode")).TakeGestures(GetChild("ggragh_touch"));
  // A factor of 0.8 would read as −20%. Rounding matters because the product may come out just
  // below the whole number.
  GetChild<ui::Text>("discountlabel/text_off")
      .SetText(Format("−{0}%", RoundToInt((1 - ConstsHelper::DAILY_WEAPONOFF) * 100)));
  GetChild("btn_diomand").SetClick(this, &RecommendPanel::Buy);

  FairyUIManager& windows = FairyUIManager::Instance();
  BindExit("btn_back", [] { ShowPanel(PanelName::HomePanel); });
  BindExit("btn_sniper", [&windows] { windows.ShowGunList(TiaoZhuanType::HomeToWeapon, WeaponType::Sniper); });
  BindExit("btn_rifle", [&windows] { windows.ShowGunList(TiaoZhuanType::HomeToWeapon, WeaponType::Special); });
  BindExit("btn_detail", [this, &windows] {
    windows.tiaoZhuanType = TiaoZhuanType::ArsenalToWeapon;
    windows.ShowWuQiKuPanel(weapon->id);
  });
}

void RecommendPanel::DoShowAnimation() {
  weapon = WeaponManager::Instance().GetWeaponData(WeaponManager::Instance().GetBetterDiamondRifle());
  // With no rifle to offer the window closes at once, so its buttons, which use weapon unchecked,
  // are not reached.
  if (!weapon) return HideCurPanel();
  FairyUIBase::DoShowAnimation();
  GetTransition("appear").Play();
  DownloadPage::Of(GetChild("com_download")).Await(Download::OfWeapon(weapon->id), [this] {
    GunView::Of(GetChild<ui::Image>("ggragh_mode")).Show(weapon->id, true, GunPanelType::RecommendPanel, true);
  });
}

void RecommendPanel::Refresh() {
  // A change of language may come before a weapon has been picked.
  if (!weapon) return;
  ui::Panel& stats = GetChild("com_attribute");
  GunRow::PresentTitle(*weapon, stats);
  StatBar::ShowReach(stats, *weapon);
  GetController("type").SetPage(weapon->IsUnlock() ? kSold : kOnSale);
  GetChild<ui::Label>("discountlabel/com_was").SetTitle(NumConversion(weapon->GetUnlockPrice().diamond));
  PriceButton::Show(GetChild("btn_diomand"), ItemType::Diamond, DailyPrice(*weapon));
}

void RecommendPanel::Buy() {
  PlaySound(UISound::Click);
  WeaponPurchase{
      .id = weapon->id, .currency = ItemType::Diamond, .price = DailyPrice(*weapon), .bought = [this] { Refresh(); }}
      .Start();
}

void RecommendPanel::BindExit(std::string_view button, std::function<void()> open) {
  GetChild(button).SetClick([this, open = std::move(open)] {
    PlaySound(UISound::Click);
    // The action is copied into the callback because it runs only after the fade.
    GetTransition("commonHide").Play([this, open] {
      HideCurPanel();
      open();
    });
  });
}
