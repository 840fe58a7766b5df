#pragma once

#include <memory>
#include <string>

#include "game/core/MissionType.h"
#include "game/progression/weapons/WeaponType.h"
#include "game/ui/PanelName.h"
#include "game/ui/Routes.h"

struct ActionItem;
struct ActivityInfoItem;
struct BuyActionItem;
struct GetRewardWindowItem;
struct MissionEntity;
struct ShopEntity;
struct TipItem;
struct WeaponTrial;
struct WuqiKuWindowItem;
enum class UpgradeAtOnce;

// The part of FairyUIManager that opens particular windows, and remembers their arguments and the way back from them.
// The fields keep their values from scene to scene.
class WindowShortcuts {
 public:
  // ---- Arguments that windows read from here
  std::shared_ptr<TipItem> tipItem;
  std::shared_ptr<BuyActionItem> buyActionItem;
  std::shared_ptr<ActionItem> buyPowerAction;
  std::shared_ptr<ActivityInfoItem> activityInfoItem;
  bool Active = false;  // the tip window's first show is running

  // ---- What is selected
  SelectType uiType = SelectType::Main;
  const MissionEntity* curmissionEntity = nullptr;  // on the campaign map
  int PassIndex = 0;                                // the page that the level choice opens on next, one of these
  static constexpr int kSpecialPage = 1;            // its missions are on the map
  static constexpr int kPhotoPage = 4;
  static constexpr int kTowerPage = 5;
  std::string selectWeaponId;                    // the weapon that the upgrade screen opens on
  std::string selectWeaponId_SJToWQ;             // the weapon whose type the gun list opens on
  WeaponType uIweaponType = WeaponType::Sniper;  // the type that the gun library reopens on
  WeaponType wepontype{};                        // the type last given to a gun list
  RankMode rankMode = RankMode::NONE;
  int curActivityType = -1;  // the special mode of the hub

  // ---- Where the player came from
  TiaoZhuanType tiaoZhuanType = TiaoZhuanType::None;
  AresPanelTiaozhuan Acttype = AresPanelTiaozhuan::Home;  // to the arsenal
  ToEquimentPanel to = ToEquimentPanel::None;             // to the equipment
  bool IsHome = false;                                    // to the game pass: from home, else from the map
  bool inHomeToAct = true;                                // to the special modes: the same
  bool isPVP = false;                                     // to the medal shop: from the duels, else from the modes
  PanelName::Id LastTypePanel;
  PanelName::Id LastPvpPanel;

  // ---- The offer to unlock the iOS edition
  std::string iosUnlockMissionStr;
  int IoslockActivityTime = 0;  // results shown since the last offer: of agent runs and target practice
  int IoslockMissionTime = 0;   // and of missions
  const MissionEntity* iosMission() const;
  void ShowIosGiftWindow();

  // ---- Tips and questions
  // `key` takes the place of {0} in the text. The tip is dropped while `Active` is set.
  void ShowTipWindow(const std::string& textId, const std::string& key = {});
  void ShowTipPane(std::shared_ptr<TipItem> item);
  void HideTipPane();
  void ShowLevelTipPanel(std::shared_ptr<TipItem> item);
  void HideLevelTipPanel();
  void ShowUseGpsWindow(std::shared_ptr<TipItem> item);
  void HideUseGpsWindow();
  void ShowActivityWindow(std::shared_ptr<ActivityInfoItem> item);

  // ---- Shortages, rewards and the shop
  void ShowPowerWindow(std::shared_ptr<ActionItem> item);
  void HidePowerWindow();
  void ShowBuyCoinWindow(std::shared_ptr<BuyActionItem> item);
  void HideBuyCoinWindow();
  void ShowBuyDiamondWindow(std::shared_ptr<BuyActionItem> item);
  void HideBuyDiamondWindow() { HideBuyCoinWindow(); }
  // A weapon that is the only reward has a window of its own.
  void ShowGetRewardWindow(const std::shared_ptr<GetRewardWindowItem>& item);
  void ShowShopPanelByIndex(int tab);
  // The same from whichever screen is up, and back to that.
  void EnterShop(int tab);
  void LeaveShop();
  void ShowShopInfoWindow(const ShopEntity& offer);

  // ---- Weapons
  void ShowWeaponTrial(MissionType missionType, std::shared_ptr<WeaponTrial> trial, bool isFree, bool isReplenish);
  // Each over the window that shows the gun.
  void ShowGunList(TiaoZhuanType route, std::shared_ptr<WuqiKuWindowItem> item);
  void ShowGunList(TiaoZhuanType route, WeaponType type);
  // Its older form, `WuqikuPanel`.
  void ShowWeaponLibrary(TiaoZhuanType route, WeaponType type);
  void ShowPartsForMission(const MissionEntity& mission, UpgradeAtOnce atOnce = {});
  void ShowShengJiPanel(TiaoZhuanType route, const std::string& weaponId);
  void HideShengJiPanel();
  void ShowWuQiKuPanel(const std::string& weaponId);
  void HideWuQiKuPanel();

  // ---- There and back
  void ShowPassPanel(bool fromHome);
  void HidePassPanel();
  void ShowTypePanel(PanelName::Id from);
  void HideTypePanel();
  // These Hide only show the window to return to: the one that is left hides itself.
  void ShowAresPanel(AresPanelTiaozhuan from);
  void HideAresPanel();
  void ShowEquimentPanel(ToEquimentPanel from);
  void HideEquimentPanel();
  void ShowActivityPanel(bool fromHome);
  void HideActivityPanel();
  void ShowPvpShopPanel(bool fromPvp);
  void HidePvpShopPanel();
  void SetMode(RankMode mode) { rankMode = mode; }
  void HideNewRankPanel();
};
