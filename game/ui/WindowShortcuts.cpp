/*
 * Opens particular windows and leads back from them. An opener leaves what the window needs in a
 * member, in a record or in both, and calls Show, which goes to FairyUIManager. The window's show
 * step runs inside that call, so what the step reads must be in place by then. The closers drop
 * the stored item, hide or destroy the window, or pick the screen to return to from the origin
 * that the opener noted. A member holds one value, so a later opening replaces what an earlier one
 * left.
 */
#include "game/ui/WindowShortcuts.h"

#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/TestNeed.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/ShopEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/MissionId.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ActivityInfoWindow.h"
#include "game/ui/panels/ActivityPanel.h"
#include "game/ui/panels/ActivityWeaponWindow.h"
#include "game/ui/panels/ArsenalPanel.h"
#include "game/ui/panels/BuyTipPanel.h"
#include "game/ui/panels/EquipmentPanel.h"
#include "game/ui/panels/GPSWindow.h"
#include "game/ui/panels/GamePassPanel.h"
#include "game/ui/panels/GetGunPanel.h"
#include "game/ui/panels/GetRewardPanel.h"
#include "game/ui/panels/GunModePanel.h"
#include "game/ui/panels/GunPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/LackItemWindow.h"
#include "game/ui/panels/LibaoNewWindow.h"
#include "game/ui/panels/LibaoWindow.h"
#include "game/ui/panels/LockGiftWindow.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/PVPPanel.h"
#include "game/ui/panels/PartsPanel.h"
#include "game/ui/panels/PvpShopPanel.h"
#include "game/ui/panels/ShopPanel.h"
#include "game/ui/panels/ShortageWindow.h"
#include "game/ui/panels/TipWindow.h"
#include "game/ui/panels/TypePanel.h"
#include "game/ui/panels/WuqikuPanel.h"
#include "game/ui/records/ActionItem.h"
#include "game/ui/records/ActivityInfoItem.h"
#include "game/ui/records/ActivityWeaponWindowItem.h"
#include "game/ui/records/GetGunPanelItem.h"
#include "game/ui/records/GetRewardWindowItem.h"
#include "game/ui/records/LibaoWindowItem.h"
#include "game/ui/records/ShengjiPanelItem.h"
#include "game/ui/records/ShopPanelItem.h"
#include "game/ui/records/TipWindowItem.h"
#include "game/ui/records/WuqiKuWindowItem.h"

namespace {

// ShowWuQiKuPanel divides by this to get from a weapon's id to its type.
constexpr int kWeaponIdsPerType = 100;
constexpr int kMissionsBeforeIosOffer = 2;

// Goes through the singleton because this base class has no ShowPanelNew of its own.
void Show(PanelName::Id panel, std::shared_ptr<ActionItemBase> record = nullptr) {
  FairyUIManager::Instance().ShowPanelNew(panel, std::move(record));
}

// Uses the default mode, Keep: the window becomes invisible and is reused at its next show.
void Hide(PanelName::Id panel) { FairyUIManager::Instance().HidePanelNew(panel); }

void Destroy(PanelName::Id panel) { FairyUIManager::Instance().DestroyPanel(panel); }

// For an opener that knows no price: just more than the player has.
void ShowShortage(ItemType type, std::function<void()> whenObtained = {}) {
  ItemManager& items = ItemManager::Instance();
  // A player with 40 coins is asked for 41, so the amount is one short whatever the player owns.
  items.ShowLackItem(items.GetItem(type) + 1, type, std::move(whenObtained));
}

}  // namespace

const MissionEntity* WindowShortcuts::iosMission() const {
  return ConfigManager::Instance().GetMissionEntity(iosUnlockMissionStr);
}

void WindowShortcuts::ShowIosGiftWindow() {
  if (GameController::Instance().curVersion != VersionType::IOS || TestNeed::Instance().testLevel) return;
  const GameManager& settings = GameManager::Instance();
  // Nothing is offered once IosUnlock holds, nor before IosAniShow does.
  if (settings.IosUnlock() || !settings.IosAniShow()) return;
  // Either counter is enough: one activity, or two missions. With no activity and one mission
  // nothing is shown.
  if (IoslockActivityTime > 0 || IoslockMissionTime >= kMissionsBeforeIosOffer) Show(PanelName::LockGiftWindow);
}

void WindowShortcuts::ShowTipWindow(const std::string& textId, const std::string& key) {
  // A tip that comes while another is up is dropped, not queued; TipWindow clears the flag when
  // its animation ends or it is destroyed.
  if (Active) return;
  auto tip = std::make_shared<TipWindowItem>();
  tip->languageID = textId;
  tip->key = key;
  Show(PanelName::TipWindow, tip);
}

void WindowShortcuts::ShowTipPane(std::shared_ptr<TipItem> item) {
  // No record is passed here, so the item is reachable only through tipItem. ShowLevelTipPanel and
  // ShowUseGpsWindow use the same member, and the latest of the three calls wins.
  tipItem = std::move(item);
  Show(PanelName::BuyTipPanel);
}

void WindowShortcuts::HideTipPane() {
  tipItem = nullptr;
  Hide(PanelName::BuyTipPanel);
}

void WindowShortcuts::ShowLevelTipPanel(std::shared_ptr<TipItem> item) {
  tipItem = std::move(item);
  Show(PanelName::ShortageWindow);
}

void WindowShortcuts::HideLevelTipPanel() {
  tipItem = nullptr;
  // Destroyed, where HideTipPane only hides its window: the next show makes this one anew.
  Destroy(PanelName::ShortageWindow);
}

void WindowShortcuts::ShowUseGpsWindow(std::shared_ptr<TipItem> item) {
  tipItem = std::move(item);
  Show(PanelName::GPSWindow);
}

void WindowShortcuts::HideUseGpsWindow() {
  tipItem = nullptr;
  Hide(PanelName::GPSWindow);
}

void WindowShortcuts::ShowActivityWindow(std::shared_ptr<ActivityInfoItem> item) {
  activityInfoItem = std::move(item);
  // The item goes both ways, as a member and as the window's record, which LastRecord can still
  // return after the window is gone.
  Show(PanelName::ActivityInfoWindow, activityInfoItem);
}

void WindowShortcuts::ShowPowerWindow(std::shared_ptr<ActionItem> item) {
  buyPowerAction = std::move(item);
  // The action is handed over as a copy, so clearing buyPowerAction later does not take it away.
  // Without an item there is simply no action.
  ShowShortage(ItemType::Power, buyPowerAction ? buyPowerAction->yesAction : nullptr);
}

void WindowShortcuts::HidePowerWindow() {
  buyPowerAction = nullptr;
  Destroy(PanelName::LackItemWindow);
}

void WindowShortcuts::ShowBuyCoinWindow(std::shared_ptr<BuyActionItem> item) {
  buyActionItem = std::move(item);
  // Unlike ShowPowerWindow this passes no action on; the item is found only in buyActionItem.
  ShowShortage(ItemType::Coin);
}

void WindowShortcuts::ShowBuyDiamondWindow(std::shared_ptr<BuyActionItem> item) {
  buyActionItem = std::move(item);
  ShowShortage(ItemType::Diamond);
}

// Ends the offer of diamonds as well, which fills the same member.
void WindowShortcuts::HideBuyCoinWindow() {
  buyActionItem = nullptr;
  Destroy(PanelName::LackItemWindow);
}

void WindowShortcuts::ShowGetRewardWindow(const std::shared_ptr<GetRewardWindowItem>& item) {
  // The item must not be null, as it is read without a check.
  const auto& rewards = item->listGetRewardItems;
  // Only a single weapon gets the gun's own screen. Two weapons, or one weapon with coins, go to
  // the list, and so does an empty list, for which the size test also keeps front() from being
  // called.
  if (rewards.size() != 1 || rewards.front().getRewardType != GetRewardType::Weapon) {
    return Show(PanelName::GetRewardPanel, item);
  }
  auto gun = std::make_shared<GetGunPanelItem>();
  gun->gunID = rewards.front().id;
  // Carried over, so that closing the gun's screen does what closing the list would have done.
  gun->closeAction = item->closeAction;
  Show(PanelName::GetGunPanel, gun);
}

void WindowShortcuts::ShowShopPanelByIndex(int tab) {
  auto item = std::make_shared<ShopPanelItem>();
  item->selectIndex = tab;
  Show(PanelName::ShopPanel, item);
}

void WindowShortcuts::EnterShop(int tab) {
  // Hides the screens that the shop returns to before the shop comes up; LeaveShop brings one back
  // by StopPanel.
  FairyUIManager::Instance().HideAllStopPanel();
  ShowShopPanelByIndex(tab);
}

// The shop goes last: while it is up, a screen that is shown knows that the player is coming back to it.
void WindowShortcuts::LeaveShop() {
  FairyUIManager& windows = FairyUIManager::Instance();
  // Copied first, because the shows below can change StopPanel.
  const PanelName::Id left = windows.StopPanel;
  // These two are opened together with GunModePanel elsewhere too, and it goes first, since each
  // show raises a window to the top of its layer.
  if (left == PanelName::GunPanel || left == PanelName::PartsPanel) Show(PanelName::GunModePanel);
  windows.ShowStopPanel(left);
  Hide(PanelName::ShopPanel);
}

void WindowShortcuts::ShowShopInfoWindow(const ShopEntity& offer) {
  for (const PanelName::Id panel : {PanelName::LibaoWindow, PanelName::LibaoNewWindow}) {
    // The offer names its window in bigBgType. If it names neither of the two, nothing opens.
    if (offer.bigBgType != NameOf(panel)) continue;
    auto item = std::make_shared<LibaoWindowItem>();
    // Only the address is kept, so the offer must outlive the use of the record.
    item->shopEntity = &offer;
    Show(panel, item);
  }
}

void WindowShortcuts::ShowWeaponTrial(MissionType missionType, std::shared_ptr<WeaponTrial> trial, bool isFree,
                                      bool isReplenish) {
  auto item = std::make_shared<ActivityWeaponWindowItem>();
  item->missionType = missionType;
  item->weaponTrial = std::move(trial);
  item->isFree = isFree;
  item->isReplenish = isReplenish;
  Show(PanelName::ActivityWeaponWindow, item);
}

void WindowShortcuts::ShowGunList(TiaoZhuanType route, std::shared_ptr<WuqiKuWindowItem> item) {
  // Set before the windows are shown, so that their show steps already see the new route.
  tiaoZhuanType = route;
  Show(PanelName::GunModePanel);
  Show(PanelName::GunPanel, std::move(item));
}

void WindowShortcuts::ShowGunList(TiaoZhuanType route, WeaponType type) {
  auto item = std::make_shared<WuqiKuWindowItem>();
  item->SetWeapontype(type);
  ShowGunList(route, item);
}

// Takes the same record as ShowGunList but opens WuqikuPanel alone, without GunModePanel.
void WindowShortcuts::ShowWeaponLibrary(TiaoZhuanType route, WeaponType type) {
  auto item = std::make_shared<WuqiKuWindowItem>();
  item->SetWeapontype(type);
  tiaoZhuanType = route;
  Show(PanelName::WuqikuPanel, item);
}

void WindowShortcuts::ShowPartsForMission(const MissionEntity& mission, UpgradeAtOnce atOnce) {
  auto item = std::make_shared<ShengjiPanelItem>();
  // The record points to the mission and does not copy it, so the row has to stay where it is.
  item->entity = &mission;
  item->isBoss = MissionId::Parse(mission.id).IsBoss();
  item->atOnce = atOnce;
  tiaoZhuanType = TiaoZhuanType::ChooseToUpgradeGun;
  Show(PanelName::GunModePanel);
  Show(PanelName::PartsPanel, std::move(item));
}

void WindowShortcuts::ShowShengJiPanel(TiaoZhuanType route, const std::string& weaponId) {
  // The weapon is passed by this member, whereas ShowPartsForMission hands over a record.
  selectWeaponId = weaponId;
  tiaoZhuanType = route;
  Show(PanelName::GunModePanel);
  Show(PanelName::PartsPanel);
}

// Undoes the route and the choice of weapon, but leaves GunModePanel up.
void WindowShortcuts::HideShengJiPanel() {
  tiaoZhuanType = TiaoZhuanType::None;
  selectWeaponId.clear();
  Hide(PanelName::PartsPanel);
}

void WindowShortcuts::ShowWuQiKuPanel(const std::string& weaponId) {
  selectWeaponId_SJToWQ = weaponId;
  // Integer division: id 305 gives 3, the number of the type. The cast checks nothing, so an id
  // must lead to an existing type. Passing tiaoZhuanType back in leaves the route as it was.
  ShowGunList(tiaoZhuanType, static_cast<WeaponType>(ParseInt(weaponId) / kWeaponIdsPerType));
}

void WindowShortcuts::HideWuQiKuPanel() {
  selectWeaponId_SJToWQ.clear();
  Hide(PanelName::GunPanel);
}

void WindowShortcuts::ShowPassPanel(bool fromHome) {
  IsHome = fromHome;
  Show(PanelName::GamePassPanel);
}

void WindowShortcuts::HidePassPanel() {
  Hide(PanelName::GamePassPanel);
  // Relies on the origin noted by ShowPassPanel: the home screen or the map.
  Show(IsHome ? PanelName::HomePanel : PanelName::MapPanel);
}

void WindowShortcuts::ShowTypePanel(PanelName::Id from) {
  // Kept as a name, so any window can be the way back without a case of its own in HideTypePanel.
  LastTypePanel = from;
  Show(PanelName::TypePanel);
}

void WindowShortcuts::HideTypePanel() {
  Hide(PanelName::TypePanel);
  Show(LastTypePanel);
}

void WindowShortcuts::ShowAresPanel(AresPanelTiaozhuan from) {
  Acttype = from;
  Show(PanelName::ArsenalPanel);
}

// Only shows the screen to return to; ArsenalPanel is not hidden here, unlike TypePanel in
// HideTypePanel.
void WindowShortcuts::HideAresPanel() {
  switch (Acttype) {
    case AresPanelTiaozhuan::Home: return Show(PanelName::HomePanel);
    case AresPanelTiaozhuan::Activity: return Show(PanelName::ActivityPanel);
    case AresPanelTiaozhuan::Equipment: return Show(PanelName::EquipmentPanel);
  }
}

void WindowShortcuts::ShowEquimentPanel(ToEquimentPanel from) {
  Show(PanelName::EquipmentPanel);
  to = from;
}

void WindowShortcuts::HideEquimentPanel() {
  switch (to) {
    case ToEquimentPanel::PVP: return Show(PanelName::PVPPanel);
    case ToEquimentPanel::Activity: return Show(PanelName::ActivityPanel);
    case ToEquimentPanel::Choose: return Show(PanelName::MapPanel);
    // Takes both Home and None, so an unset origin leads home.
    default: return Show(PanelName::HomePanel);
  }
}

void WindowShortcuts::ShowActivityPanel(bool fromHome) {
  inHomeToAct = fromHome;
  Show(PanelName::ActivityPanel);
}

// Shows the way back without hiding ActivityPanel itself.
void WindowShortcuts::HideActivityPanel() { Show(inHomeToAct ? PanelName::HomePanel : PanelName::MapPanel); }

void WindowShortcuts::ShowPvpShopPanel(bool fromPvp) {
  Show(PanelName::PvpShopPanel);
  isPVP = fromPvp;
}

void WindowShortcuts::HidePvpShopPanel() { Show(isPVP ? PanelName::PVPPanel : PanelName::ActivityPanel); }

void WindowShortcuts::HideNewRankPanel() {
  // Both PVP boards return to one screen. For NONE and Racing_Loop neither test holds and nothing
  // is shown.
  if (rankMode == RankMode::PVP_Solo || rankMode == RankMode::PVP_Multi) Show(PanelName::PVPPanel);
  if (rankMode == RankMode::AGENT_Normal) Show(PanelName::ActivityPanel);
}
