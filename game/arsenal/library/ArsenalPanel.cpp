/*
 * Offers the two weapon classes and one daily weapon at a reduced price. OnInit picks the daily
 * weapon, which may be null, and then its card stays hidden and the steps that need it are
 * skipped. The gun is staged after its download, and from then on OnFrame sways it. Refresh
 * redraws the class buttons and the offer, both at a show and after a purchase.
 */
#include "game/arsenal/library/ArsenalPanel.h"

#include "engine/base/Clock.h"
#include "engine/ui/Ui.h"
#include "game/arsenal/WeaponPurchase.h"
#include "game/arsenal/stage/GunView.h"
#include "game/core/notifications/ZhuangtaiHandler.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/pieces/DownloadPage.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/pieces/WindowEffect.h"

namespace {

struct WeaponClassCard {
  WeaponType type;
  std::string_view titleId;
  const char* pictured;  // a weapon of that class
};

constexpr WeaponClassCard kClassCards[] = {{WeaponType::Sniper, "sniper_title", "110"},
                                           {WeaponType::Special, "special_title", "202"}};

// The gun sways from one of these to the other, and back.
constexpr Vec3 kSwayStart{-5, 130, 0};
// Only the second angle differs, so the gun turns about one axis.
constexpr Vec3 kSwayEnd{-5, 90, 0};
constexpr float kSwaySeconds = 13;

// Special weapons stay locked until the named mission has been won once; sniper rifles are never
// locked.
bool IsClassLocked(WeaponType type) {
  return type == WeaponType::Special && VariousTimesManager::Instance().GetMissionSuccessTimes("Main_01_06") == 0;
}

}  // namespace

void ArsenalPanel::OnInit() {
  const WeaponManager& weapons = WeaponManager::Instance();
  // The pointer does not own the weapon, so WeaponManager has to keep it alive. The buttons of the
  // card use it unchecked, which holds because the card is hidden when it is null.
  dailyWeapon = weapons.GetWeaponData(weapons.pushWeaponID).get();
  view = &GunView::Of(GetChild<ui::Image>("com_discount/graph_weapon"));

  GetChild<ui::List>("list_type").SetRenderer(this, &ArsenalPanel::RenderClass);
  GetChild("graph_hudtouch").On(ui::Trigger::TouchBegin).Set([] { EngineNotifications::RaiseZhuangTaiAction(); });
  GetChild("com_discount").SetVisible(dailyWeapon != nullptr);
  GetChild("com_discount/btn_buy").SetClick(this, &ArsenalPanel::BuyWeapon);
  GetChild("com_discount/btn_detail").SetClick([this] {
    PlaySound(UISound::Click);
    FairyUIManager::Instance().ShowWeaponLibrary(TiaoZhuanType::ArsenalToWeapon, dailyWeapon->WeaponTypeGet());
    HideCurPanel();
  });
  GetChild("btn_return").SetClick([this] {
    PlaySound(UISound::Cancel);
    HideCurPanel();
    FairyUIManager::Instance().HideAresPanel();
  });
}

void ArsenalPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
  // A gun that is already staged from an earlier show is kept.
  if (!dailyWeapon || view->Stage()) return;
  DownloadPage::Of(GetChild("com_discount/com_download")).Await(Download::OfWeapon(dailyWeapon->id), [this] {
    CreateWeapon();
  });
}

// At every show, since the weapon may have been bought in the library meanwhile.
void ArsenalPanel::Refresh() {
  GetChild<ui::List>("list_type").SetCount(std::ssize(kClassCards));
  if (dailyWeapon) UpdateWeapon();
}

void ArsenalPanel::OnFrame() {
  WeaponShowManager* const stage = view->Stage();
  if (!stage) return;
  // Real time keeps the sway going when game time is slowed or stopped. The count runs only while
  // a gun is staged.
  secondsOnShow += Time().RealDelta();
  // Half a cosine wave, which eases at both ends: 0 at the start, 0.5 after 6.5 seconds with the
  // angle at 110, 1 after 13 seconds at 90, and 0 again after 26.
  const float swayed = (1 - std::cos(Radians(180) * secondsOnShow / kSwaySeconds)) / 2;
  stage->targetEulerAngles = Lerp(kSwayStart, kSwayEnd, swayed);
}

void ArsenalPanel::RenderClass(int index, ui::Panel& button) {
  const WeaponClassCard& card = kClassCards[index];
  button.Child<ui::Text>("title").SetTextId(card.titleId);
  button.Child<ui::Loader>("gloader_gun").SetUrl(WeaponManager::GetWeaponIcon(card.pictured));
  button.Child("img_lock").SetVisible(IsClassLocked(card.type));
  button.SetGreyed(IsClassLocked(card.type));
  // The discount label marks the class of the daily weapon, and only until that weapon is owned.
  button.Child("lab_off").SetVisible(dailyWeapon && !dailyWeapon->IsUnlock() &&
                                     dailyWeapon->WeaponTypeGet() == card.type);
  button.SetClick([this, type = card.type] {
    PlaySound(UISound::Click);
    // A greyed button still takes clicks, so the lock is tested again here, at the time of the
    // click.
    if (IsClassLocked(type)) return ShowTip(TranslateText("Itword_rpg"));
    FairyUIManager::Instance().ShowWeaponLibrary(TiaoZhuanType::HomeToWeapon, type);
    HideCurPanel();
  });
}

void ArsenalPanel::UpdateWeapon() {
  ui::Panel& offer = GetChild("com_discount");
  const bool isSpecial = dailyWeapon->WeaponTypeGet() == WeaponType::Special;
  offer.Child<ui::Text>("text_type").SetTextId(isSpecial ? "arsenalclass_rpg" : "arsenalclass_sniper");
  offer.Child<ui::Text>("text_level").SetText(TranslateText("popup_warn_level") + ToText(dailyWeapon->GetLevel()));
  offer.Child<ui::Text>("text_weapon").SetText(WeaponManager::GetWeaponName(dailyWeapon->id));
  offer.GetController("owned").SetPage(dailyWeapon->IsUnlock() ? 1 : 0);

  const WeaponData::Price full = dailyWeapon->UnlockPrice();
  offer.Child<ui::Label>("lab_dis").SetTitle(NumConversion(full.amount));
  // Derived from the same full price and by the same function as in BuyWeapon, so label and charge
  // agree.
  PriceButton::Show(offer.Child("btn_buy"), full.currency, WeaponPurchase::DailyPrice(full.amount));
}

void ArsenalPanel::CreateWeapon() {
  view->Show(dailyWeapon->id, false, GunPanelType::PartsPanel, true);
  WindowEffect::Play(GetChild<ui::Graph>("com_discount/Ggraph_Effect"), "particles/UI/WuQI");
}

void ArsenalPanel::BuyWeapon() {
  PlaySound(UISound::Click);
  const WeaponData::Price full = dailyWeapon->UnlockPrice();
  // The player is asked first, so the answer may come after this window has gone; the Ref is
  // checked for that.
  const auto refresh = [window = Ref(this)] {
    if (window) window->Refresh();
  };
  WeaponPurchase{.id = dailyWeapon->id,
                 .currency = full.currency,
                 .price = WeaponPurchase::DailyPrice(full.amount),
                 .asksFirst = true,
                 .bought = refresh}
      .Start();
}
