/*
 * Runs a window that lists the weapons of one class, turns the chosen gun on a stage and lets the
 * player buy, equip or upgrade it. DoShowAnimation fills weaponDataList and selectIndex;
 * Selected() indexes the one with the other, so both must be set before anything draws. Select
 * moves the index and redraws, while buying and equipping go through the shared managers and come
 * back as the WeaponUpdate and WeaponEquiped notifications, which call UpdateInfo. FairyUIManager
 * holds the route by which the player came, and GoBack uses it up to choose the next window.
 */
#include "game/arsenal/library/WuqikuPanel.h"

#include <utility>

#include "engine/ui/Ui.h"
#include "game/arsenal/WeaponPurchase.h"
#include "game/arsenal/guns/GunList.h"
#include "game/arsenal/guns/GunRow.h"
#include "game/arsenal/stage/GunView.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameController.h"
#include "game/core/notifications/WeaponEquiped.h"
#include "game/core/notifications/WeaponUpdate.h"
#include "game/core/notifications/ZhuangtaiHandler.h"
#include "game/progression/ItemManager.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/festivals/FestivalManager.h"
#include "game/progression/home/HomeManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/GameEvents.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/panels/ArsenalPanel.h"
#include "game/ui/panels/EquipmentPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/PVPPanel.h"
#include "game/ui/panels/SugarShopPanel.h"
#include "game/ui/pieces/DownloadPage.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/pieces/StatBar.h"
#include "game/ui/records/WuqiKuWindowItem.h"

namespace {

// The pages of "c1".
enum LibraryButtons { kForCoins, kForDiamonds, kForEither, kOwned, kEquipped };

constexpr float kDegreesADragMove = 3;
// Added once a frame without regard to elapsed time, so the idle speed follows the frame rate: at
// 60 frames a second the gun turns 6 degrees a second.
constexpr float kIdleDegreesAFrame = 0.1f;
constexpr int kLevelBeforeUpgrades = 4;
constexpr int kLevelBeforeCandyShop = 9;

constexpr char kWelcomeTip[] = "tip002";
constexpr char kWelcomeGift[] = "Item_Power_8,Item_Coin_15000";
constexpr char kBuyingTip[] = "tip003";  // counted at the first yes to a purchase

bool IsOfTheDay(const WeaponData& weapon) { return weapon.id == WeaponManager::Instance().pushWeaponID; }

// The rows, the buy buttons and the purchase itself all take their price from here, so what is
// shown and what is charged stay equal. A change to the discount belongs here and not in one of
// the callers.
int AskedFor(const WeaponData& weapon, ItemType currency) {
  const auto [coins, diamonds] = weapon.GetUnlockPrice();
  const int price = currency == ItemType::Coin ? coins : diamonds;
  return IsOfTheDay(weapon) ? WeaponPurchase::DailyPrice(price) : price;
}

PanelName::Id WayBackFromLibrary(TiaoZhuanType route) {
  switch (route) {
    using enum TiaoZhuanType;
    case None:
      // The count must be exactly 1: with no success yet, or with two or more, the way back leads
      // home.
      return VariousTimesManager::Instance().GetMissionSuccessTimes("Main_01_04") == 1 ? PanelName::ArsenalPanel
                                                                                       : PanelName::HomePanel;
    case ChooseToBuyGun:
    case ChooseToShowGun: return PanelName::MapPanel;
    case HomeToWeapon:
    case ArsenalToWeapon:
    case WuqiToSugar: return PanelName::ArsenalPanel;
    case PVPToWeapon: return PanelName::PVPPanel;
    case EquipmentToWeapon: return PanelName::EquipmentPanel;
    default: return PanelName::HomePanel;
  }
}

}  // namespace

void WuqikuPanel::OnInit() {
  view = &GunView::Of(GetChild<ui::Image>("graph_weapon"));
  GetChild<ui::List>("list_weapon").SetRenderer(this, &WuqikuPanel::RenderRow);
  coinButton = &GetChild("btn_coinCost");
  coinButton->SetClick([this] { BuyWeapon(ItemType::Coin); });
  GetChild("btn_diamCost").SetClick([this] { BuyWeapon(ItemType::Diamond); });
  GetChild("btn_equip").SetClick(this, &WuqikuPanel::Equip);
  GetChild("btn_upgrade").SetClick(this, &WuqikuPanel::Upgrade);
  GetChild("btn_sugarshop").SetClick(this, &WuqikuPanel::GoToCandyShop);
  GetChild("btn_return").SetClick(this, &WuqikuPanel::GoBack);

  ui::Object& surface = GetChild("graph_screen");
  surface.On(ui::Trigger::TouchBegin).Set([this] {
    // While the finger is down OnFrame leaves the gun alone, so the idle turn does not work
    // against the drag.
    isTouch = true;
    EngineNotifications::RaiseZhuangTaiAction();
  });
  surface.On(ui::Trigger::Swipe).Set([this](const ui::EventContext& swipe) {
    // Just the sign of the movement counts, not its length: each swipe event turns the gun by 3
    // degrees, forwards for a move to the left and backwards otherwise.
    TurnGun(swipe.delta.x < 0 ? kDegreesADragMove : -kDegreesADragMove);
  });
  surface.On(ui::Trigger::TouchEnd).Set([this] { isTouch = false; });
}

void WuqikuPanel::OnAddEvent() {
  EngineNotifications::WeaponUpdate.Add(this, &WuqikuPanel::UpdateInfo);
  EngineNotifications::WeaponEquiped.Add(this, &WuqikuPanel::UpdateInfo);
}

void WuqikuPanel::DoShowAnimation() {
  FairyUIManager& windows = FairyUIManager::Instance();
  const auto record = Argument<WuqiKuWindowItem>();
  // The class is stored in the window manager as well as used here, and the list, the first row
  // and the title below are all derived from it, so it has to be settled first.
  windows.uIweaponType = record ? record->type : WeaponType::Sniper;
  weaponDataList = GunList::WeaponsOf(windows.uIweaponType);
  selectIndex = GunList::FirstRow(weaponDataList, windows.tiaoZhuanType);
  windows.selectWeaponId_SJToWQ.clear();

  GetChild("btn_upgrade").SetVisible(CampaignRoute::IsPassed(1, kLevelBeforeUpgrades));
  GetChild("btn_sugarshop").SetVisible(CampaignRoute::IsPassed(1, kLevelBeforeCandyShop));
  // The highlight on the return button belongs to the buying lesson; BuyWeapon turns it on again
  // when that lesson ends.
  GetChild("btn_return/Image_Effect").SetVisible(false);
  GetChild<ui::Text>("text_title")
      .SetTextId(windows.uIweaponType == WeaponType::Sniper ? "sniper_title" : "special_title");

  FairyUIBase::DoShowAnimation();
  UpdatePrefab();
  // Scrolls to the row before the chosen one, so that the player sees there is more above: row 5
  // scrolls to 4, and row 0 stays at 0.
  GetChild<ui::List>("list_weapon").ScrollToRow(std::max(selectIndex - 1, 0));
  GetTransition("show").Play();
  CheckGuid();
  if (GameController::Instance().useFirebaseLog) GameEvents::sendEnterRolePage();
}

void WuqikuPanel::OnFrame() {
  if (!isTouch) TurnGun(-kIdleDegreesAFrame);
}

// ---- Showing

void WuqikuPanel::RenderRow(int index, ui::Panel& row) {
  const WeaponData& weapon = *weaponDataList[index];
  GunRow::Present(weapon, row);
  const ItemType currency = weapon.UnlockPrice().currency;
  PriceButton::Show(row.Child("com_price"), currency, AskedFor(weapon, currency));
  // The offer mark is for weapons still to be bought, so it disappears from the weapon of the day
  // once that is owned.
  row.Child("lab_off").SetVisible(IsOfTheDay(weapon) && !weapon.IsUnlock());
  row.GetController("newWeaponState").SetPage(0);  // only the gun list notes what has been seen
  row.GetController("weapontype").SetPage(static_cast<int>(WeaponManager::GetWeaponFestival(*weapon.weaponEntity)));
  row.As<ui::Button>().SetSelected(index == selectIndex);
  row.SetClick([this, index] {
    PlaySound(UISound::Click);
    Select(index);
  });
}

void WuqikuPanel::UpdateInfo() {
  // Notifications and language changes can arrive while the window is hidden or has no rows.
  // Everything below uses Selected(), which would index an empty vector.
  if (weaponDataList.empty() || !mainUI->Visible()) return;
  GetChild<ui::List>("list_weapon").SetCount(std::ssize(weaponDataList));
  ui::Panel& stats = GetChild("com_property");
  GunRow::PresentTitle(Selected(), stats);
  StatBar::ShowReach(stats, Selected());
  UpdateButtons();
  TextLockShow();
}

void WuqikuPanel::UpdateButtons() {
  ui::Controller& buttons = GetController("c1");
  // An owned weapon needs no prices, so the two price buttons keep their old contents on this
  // path.
  if (Selected().IsUnlock()) {
    return buttons.SetPage(Selected().id == WeaponManager::Instance().curWeaponID ? kEquipped : kOwned);
  }
  const int coins = AskedFor(Selected(), ItemType::Coin);
  const int diamonds = AskedFor(Selected(), ItemType::Diamond);
  // A price of zero or less means that the currency is not accepted. Coins 0 and diamonds 50 give
  // kForDiamonds, 5000 and 50 give kForEither; if both are zero the first test wins and gives
  // kForCoins.
  buttons.SetPage(diamonds <= 0 ? kForCoins : coins <= 0 ? kForDiamonds : kForEither);
  PriceButton::Show(*coinButton, ItemType::Coin, coins);
  PriceButton::Show(GetChild("btn_diamCost"), ItemType::Diamond, diamonds);
}

// Neither note keeps the weapon from being bought.
void WuqikuPanel::TextLockShow() {
  const int chapter = Selected().GetLevel();
  ui::Label& lock = GetChild<ui::Label>("text_lock");
  // The note appears for a weapon of a later chapter than the farthest reached: with chapter 2
  // reached, a weapon of chapter 3 shows it and one of chapter 2 does not.
  lock.SetVisible(chapter > CampaignRoute::FarthestChapter());
  lock.SetTitle(Format(TranslateText("weapon_lock"), TranslateText(Format("newcity_{0}", chapter))));

  const Festival festival = WeaponManager::GetWeaponFestival(*Selected().weaponEntity);
  GetChild("bg").GetController("festival").SetPage(static_cast<int>(festival));
  const bool isOnOffer = festival != Festival::Normal && !Selected().IsUnlock();
  const bool isInSeason = festival == Festival::Christmas && FestivalManager::GetChristmasEndTime() > TimeSpan();
  GetController("rarity").SetPage(isOnOffer ? 1 : 0);
  // The rarity page marks any festival weapon not yet owned, but this page needs a running season
  // too, and Christmas is the one festival whose remaining time is checked.
  GetController("festival").SetPage(static_cast<int>(isOnOffer && isInSeason ? festival : Festival::Normal));
  GetChild<ui::Label>("text_lockfestival")
      .SetTitleId(festival == Festival::Christmas ? "weapon_lockchristmas" : "weapon_lockhalloween");
}

void WuqikuPanel::UpdatePrefab() {
  if (weaponDataList.empty()) return;
  // The picture stays hidden until the weapon's files are there, so the previous gun is not seen
  // under the new name. The callback reads Selected() when it runs, not when the download was
  // requested.
  GetChild("graph_weapon").SetVisible(false);
  DownloadPage::Of(GetChild("com_download")).Await(Download::OfWeapon(Selected().id), [this] {
    GetChild("graph_weapon").SetVisible(true);
    view->Show(Selected().id, false, GunPanelType::PartsPanel, true);
  });
}

// A player without a rifle of his own is given the money for one, and led to buy it.
void WuqikuPanel::CheckGuid() {
  const VariousTimesManager& counters = VariousTimesManager::Instance();
  if (WeaponManager::Instance().CheckWeaponUnlock(ConstsHelper::FIRST_WEAPONID)) return;
  // Resumes a lesson that was broken off after the welcome but before the first purchase. It must
  // precede the next test, which ends the guide for everyone already welcomed.
  if (counters.GetGameTipTimes(kWelcomeTip) == 1 && counters.GetGameTipTimes(kBuyingTip) == 0) return TeachBuying();
  if (counters.GetGameTipTimes(kWelcomeTip) != 0) return;

  QZSDKManager::Instance().GuideLog(GuideStep::Step4);
  Select(0);
  GuidManager::Instance().ShowGameTipWindow(kWelcomeTip, [window = Ref(this)] {
    // The welcome is counted before the gift is handed out, so a later opening takes the resuming
    // branch above and does not give the coins a second time.
    VariousTimesManager::Instance().SetGameTipTimes(kWelcomeTip);
    ItemManager::Instance().AddAllReward(kWelcomeGift, Popup::Yes, [window] {
      // The window may be gone by the time the reward popup closes, hence the test; the gift
      // itself does not depend on it.
      if (window) window->TeachBuying();
    });
  });
}

void WuqikuPanel::TeachBuying() {
  Select(0);
  GuidManager::Instance().ShowGameTipWindow(kBuyingTip, [window = Ref(this)] {
    if (window) GuidManager::Instance().ShowGuidPanel_New(*window->coinButton);
  });
}

// ---- What the player does

void WuqikuPanel::Select(int index) {
  // Stores the new index and compares the old one in a single step. Choosing the row that is
  // already selected ends here, which spares a reload of the gun.
  if (std::exchange(selectIndex, index) == index) return;
  UpdateInfo();
  UpdatePrefab();
  GetChild<ui::List>("list_weapon").RevealRow(index, ui::Animate::Yes);
}

void WuqikuPanel::TurnGun(float degrees) const {
  // There may be no stage yet, because OnFrame also runs before a gun has been shown. Only the
  // target angle is moved here.
  if (WeaponShowManager* const stage = view->Stage()) stage->targetEulerAngles.y += degrees;
}

void WuqikuPanel::BuyWeapon(ItemType currency) {
  PlaySound(UISound::Click);
  // The guide may be holding the coin button outside the window, so it is put away before the
  // purchase opens anything.
  GuidManager::Instance().HideGuidPanel_New();
  const auto endLesson = [window = Ref(this)] {
    VariousTimesManager& counters = VariousTimesManager::Instance();
    // Runs at every confirmed purchase, but the count lets the log entry and the highlight through
    // just once. The count is kept even if the window has closed meanwhile.
    if (counters.GetGameTipTimes(kBuyingTip) != 0) return;
    QZSDKManager::Instance().GuideLog(GuideStep::Step5);
    counters.SetGameTipTimes(kBuyingTip);
    if (window) window->GetChild("btn_return/Image_Effect").SetVisible(true);
  };
  WeaponPurchase{.id = Selected().id,
                 .currency = currency,
                 .price = AskedFor(Selected(), currency),
                 .asksFirst = true,
                 .equips = true,
                 .confirmed = endLesson}
      .Start();
}

void WuqikuPanel::Equip() {
  // Despite its name, the check returns true for a weapon that is free to be equipped; false means
  // that it is away on an errand.
  if (!HomeManager::Instance().CheckWeaponInWork(Selected().id)) return ShowTip(TranslateText("errand_out"));
  PlaySound(UISound::GunEquiped);
  WeaponManager::Instance().SelectWeapon(Selected().id);
}

void WuqikuPanel::Upgrade() {
  PlaySound(UISound::Click);
  FairyUIManager::Instance().ShowShengJiPanel(TiaoZhuanType::WeaponToUpgrade, Selected().id);
  HideCurPanel();
}

void WuqikuPanel::GoToCandyShop() {
  PlaySound(UISound::Click);
  // Replaces the route by which the player reached the library. If it is still set when he
  // returns, WayBackFromLibrary sends him to ArsenalPanel.
  FairyUIManager::Instance().tiaoZhuanType = TiaoZhuanType::WuqiToSugar;
  ShowPanel(PanelName::SugarShopPanel);
  HideCurPanel();
}

void WuqikuPanel::GoBack() {
  PlaySound(UISound::Cancel);
  GuidManager::Instance().HideGuidPanel_New();
  // Takes the route and resets it in one step, so that the next window does not inherit a route
  // that has already been used.
  const TiaoZhuanType route = std::exchange(FairyUIManager::Instance().tiaoZhuanType, TiaoZhuanType::None);
  HideCurPanel();
  ShowPanel(WayBackFromLibrary(route));
}
