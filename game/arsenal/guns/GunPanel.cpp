/*
 * Shows a tab of weapons, stages the selected one and carries out the player's clicks. ListWeapons
 * fills weapons and selectIndex, and the drawing code reads both through Selected(), so it must
 * have run before anything asks for the selection. A click moves selectIndex, UpdateInfo redraws
 * rows and buttons, and UpdatePrefab swaps the staged gun. The stat bars follow separately,
 * through hooks in the "changeAnime" transition or through Refresh. While windowItem->startGame
 * holds, Mission() yields a mission and the window can also judge the equipped weapon and start.
 */
#include "game/arsenal/guns/GunPanel.h"

#include <utility>

#include "engine/ui/Ui.h"
#include "game/arsenal/WeaponPurchase.h"
#include "game/arsenal/guns/FirstRifle.h"
#include "game/arsenal/guns/GunList.h"
#include "game/arsenal/guns/GunRow.h"
#include "game/arsenal/guns/StagedGun.h"
#include "game/arsenal/parts/UpgradeLesson.h"
#include "game/core/ConstsHelper.h"
#include "game/core/TestNeed.h"
#include "game/core/notifications/WeaponEquiped.h"
#include "game/core/notifications/WeaponUpdate.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/menus/MissionStart.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/home/HomeManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/progression/weapons/WeaponStat.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/panels/EquipmentPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/PVPMainPanel.h"
#include "game/ui/panels/ShopPanel.h"
#include "game/ui/pieces/DownloadPage.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/pieces/StatBar.h"

namespace {

// The pages of "buttontype" and of "tipAniType".
enum GunButtons { kForCoins, kForDiamonds, kForEither, kOwned = 4, kStart };
// The values are page numbers, so their order has to match the pages of the controller.
enum GunHint { kNoHint, kFallsShort, kMeetsMission, kChooseOne };

// CheckGuid keeps the upgrade button back until this level of chapter 1 is passed and the lesson
// on upgrades has been shown.
constexpr int kLevelBeforeUpgrades = 4;
// When the list first appears, the rows further than this before the selected one are there at once.
constexpr int kRowsAppearingBefore = 3;

// The test is the one by which GunRow::Present sets a row's "newWeaponState", so a locked weapon
// is left alone.
void MarkSeen(WeaponData& weapon) {
  if (weapon.IsUnlock() && weapon.isNew()) weapon.WeaponIsNew();
}

// Routes that are not listed, None among them, lead home.
PanelName::Id WayBackFromGunList(TiaoZhuanType route) {
  switch (route) {
    case TiaoZhuanType::ChooseToBuyGun:
    case TiaoZhuanType::ChooseToShowGun: return PanelName::MapPanel;
    case TiaoZhuanType::PVPToWeapon: return PanelName::PVPMainPanel;
    case TiaoZhuanType::EquipmentToWeapon: return PanelName::EquipmentPanel;
    default: return PanelName::HomePanel;
  }
}

}  // namespace

void GunPanel::OnInit() {
  GetChild<ui::List>("list_gun").SetRenderer(this, &GunPanel::RenderRow);
  for (const WeaponStat& stat : WeaponStat::All()) {
    // The hook lets each bar change at its own moment of the transition. It keeps a reference to
    // the stat, so the elements of WeaponStat::All() have to outlive the window.
    GetTransition("changeAnime").SetHook(stat.name, [this, &stat] { UpdateAttribute(stat); });
  }
  GetChild("btn_sniper").SetClick([this] { ChooseTab(WeaponType::Sniper); });
  GetChild("btn_special").SetClick([this] { ChooseTab(WeaponType::Special); });
  GetChild("btn_money").SetClick([this] { Buy(ItemType::Coin); });
  GetChild("btn_diomand").SetClick([this] { Buy(ItemType::Diamond); });
  GetChild("btn_install").SetClick(this, &GunPanel::Equip);
  GetChild("btn_upgrade").SetClick(this, &GunPanel::Upgrade);
  GetChild("btn_continue").SetClick(this, &GunPanel::Start);
  GetChild("btn_back").SetClick(this, &GunPanel::GoBack);
}

// WeaponUpdate redraws rows and buttons but not the stat bars; WeaponEquiped also ends in a full
// Refresh.
void GunPanel::OnAddEvent() {
  EngineNotifications::WeaponUpdate.Add(this, &GunPanel::UpdateInfo);
  EngineNotifications::WeaponEquiped.Add(this, &GunPanel::CheckWeaponSelect);
}

void GunPanel::DoShowAnimation() {
  const auto record = Argument<WuqiKuWindowItem>();
  FairyUIManager& windows = FairyUIManager::Instance();
  if (windows.PanelIsShow(PanelName::ShopPanel) && !weapons.empty()) {
    windows.selectWeaponId_SJToWQ = weapons[selectIndex]->id;  // back from the shop, to the same tab and row
  } else {
    // A missing record is replaced by a fresh one, so no tab or mission of an earlier show carries
    // over. On the way back from the shop the old record stays, and with it startGame.
    windowItem = record ? record : std::make_shared<WuqiKuWindowItem>();
  }
  // Coming back from the upgrades is not a new origin. Opened by ChooseToBuyGun, then left for the
  // upgrades and back, the window still returns to the map.
  if (windows.tiaoZhuanType != TiaoZhuanType::UpgradeToWeapon) cameBy = windows.tiaoZhuanType;
  missionWeaponLevel = WeaponManager::Instance().curWeaponData->GetLevel();
  GetChild("btn_back/ggragh_effect").SetVisible(false);

  // This has to precede CheckGuid, which reads weapons.front().
  ListWeapons(windowItem->type);
  FairyUIBase::DoShowAnimation();
  GetTransition("commonShow").Play();
  CheckGuid();
  QZSDKManager& platform = QZSDKManager::Instance();
  After(Wait::RealSeconds(platform.adWaitTime), [&platform] { platform.ShowAdAndVideo(AdPosition::kGunList); });
}

// ---- Showing

void GunPanel::Refresh() {
  // A change of language may come before the first show, when Selected() would index an empty
  // vector.
  if (weapons.empty()) return;
  GetChild("com_tabs").SetVisible(!windowItem->startGame);
  UpdateInfo();
  for (const WeaponStat& stat : WeaponStat::All()) UpdateAttribute(stat);
}

void GunPanel::ListWeapons(WeaponType type) {
  FairyUIManager& windows = FairyUIManager::Instance();
  windowItem->type = windows.uIweaponType = type;
  weapons = GunList::WeaponsOf(type);
  // Past this point there is at least one row, which Selected() relies on without a check.
  if (weapons.empty()) throw std::runtime_error(Format("No weapon of the type {0} is in use", type));
  selectIndex = GunList::FirstRow(weapons, windows.tiaoZhuanType);
  // Cleared only after FirstRow, so that an id left there serves this listing and not the next
  // change of tab.
  windows.selectWeaponId_SJToWQ.clear();

  GetChild<ui::Button>("btn_sniper").SetSelected(type == WeaponType::Sniper);
  GetChild<ui::Button>("btn_special").SetSelected(type == WeaponType::Special);
  // Set before UpdateInfo, because UpdateButtons may replace this hint with the verdict on the
  // mission.
  GetController("tipAniType").SetPage(GunList::IsForBuying(windows.tiaoZhuanType) ? kChooseOne : kNoHint);
  UpdateInfo();
  UpdatePrefab();
  // One row before the selected one is scrolled to, so row 5 appears with row 4 above it; for row
  // 0 the list stays at its top.
  GetChild<ui::List>("list_gun").ScrollToRow(std::max(selectIndex - 1, 0));
  LetRowsAppear();
}

// One by one the first time, and together ever after.
void GunPanel::LetRowsAppear() {
  const float interval = std::exchange(haveRowsAppeared, true) ? 0 : WeaponManager::Instance().GunPanelAniInterval;
  // With row 7 selected, first is 4: rows 0 to 4 start at once, row 5 after one interval and row 7
  // after three.
  const int first = std::max(selectIndex - kRowsAppearingBefore, 0);
  const ui::List& list = GetChild<ui::List>("list_gun");
  for (int index = 0; index < list.Count(); ++index) {
    list.Row(index).GetTransition("anim").Play({.delay = interval * static_cast<float>(std::max(index - first, 0))});
  }
}

void GunPanel::RenderRow(int index, ui::Panel& row) {
  GunRow::Present(*weapons[index], row);
  // Set both ways, so that a row drawn again after the selection moved on loses its highlight.
  row.As<ui::Button>().SetSelected(index == selectIndex);
  row.SetClick([this, index] { ChooseRow(index); });
}

void GunPanel::UpdateInfo() {
  // Notifications may arrive before the first listing or while the window is out of sight, and
  // then nothing is drawn.
  if (weapons.empty() || !mainUI->Visible()) return;
  // Setting the count has RenderRow run for the rows, which is how the highlight and the equipped
  // mark follow a change.
  GetChild<ui::List>("list_gun").SetCount(std::ssize(weapons));
  GunRow::PresentTitle(Selected(), GetChild("com_attribute"));
  UpdateButtons();
}

void GunPanel::UpdateButtons() {
  ui::Controller& buttons = GetController("buttontype");
  if (!Selected().IsUnlock()) {
    const auto [coins, diamonds] = Selected().GetUnlockPrice();
    // A price of 500 coins and 0 diamonds gives kForCoins, 0 and 80 gives kForDiamonds, and 500
    // and 80 gives kForEither.
    buttons.SetPage(diamonds <= 0 ? kForCoins : coins <= 0 ? kForDiamonds : kForEither);
    PriceButton::Show(GetChild("btn_money"), ItemType::Coin, coins);
    PriceButton::Show(GetChild("btn_diomand"), ItemType::Diamond, diamonds);
    return;
  }

  buttons.SetPage(OffersStart() ? kStart : kOwned);
  ui::Button& equip = GetChild<ui::Button>("btn_install");
  const bool isAway = !HomeManager::Instance().CheckWeaponInWork(Selected().id);
  // The equipped weapon and one that is away both disable the button. If both hold, the title says
  // that it is equipped.
  equip.SetEnabled(!IsSelectionEquipped() && !isAway);
  equip.SetTitleId(IsSelectionEquipped() ? "armory_equiped" : isAway ? "errand_out" : "armory_equip");
  if (!OffersStart()) return;

  const MissionId id = MissionId::Parse(Mission()->id);
  const bool fits = Requirements::StatsSuffice(MissionsManager::Instance().ContrastWeaponAndChapterData(Mission()->id));
  GetController("tipAniType").SetPage(fits ? kMeetsMission : kFallsShort);
  GetChild<ui::Label>("com_hint")
      .SetTitle(Format(TranslateText(fits ? "armory_meets_mission" : "armory_falls_short"), id.chapter, id.level));
  GetChild<ui::Text>("btn_continue/text_PowerNumber").SetText(ToText(MissionStart::StaminaCost(*Mission())));
  // Every redraw that offers the start comes through here; ShowGameTipOnce keeps the lesson from
  // repeating.
  CheckGuid_Upgrade();
}

// Outside a preparation Mission() is null, and the bar gets no mission to measure against.
void GunPanel::UpdateAttribute(const WeaponStat& stat) {
  StatBar::ShowReach(StatBar::Of(GetChild("com_attribute"), stat), stat, Selected(), Mission());
}

void GunPanel::UpdatePrefab() {
  const std::string id = Selected().id;
  // The previous gun goes first, so that it does not stand under the new weapon's name during a
  // download. The callback holds its own copy of the id, since the selection may have moved by
  // then.
  StagedGun::Hide();
  DownloadPage::Of(GetChild("com_download")).Await(Download::OfWeapon(id), [id] { StagedGun::ShowInList(id); });
}

void GunPanel::CheckGuid() {
  const bool knowsUpgrades = CampaignRoute::IsPassed(1, kLevelBeforeUpgrades) &&
                             VariousTimesManager::Instance().GetGameTipTimes(UpgradeLesson::kFallsShortTip) > 0;
  // The button also shows whenever the start is offered, because the lesson in CheckGuid_Upgrade
  // points at it.
  GetChild("btn_upgrade").SetVisible(TestNeed::Instance().noGuid || knowsUpgrades || OffersStart());

  // Row 0 is chosen blindly below, so the lesson runs only when the first weapon really heads this
  // list. The choice comes before the pointer, so that the coin button sells that weapon.
  if (!FirstRifle::IsDue() || weapons.front()->id != ConstsHelper::FIRST_WEAPONID) return;
  QZSDKManager::Instance().GuideLog(GuideStep::Step4);
  ChooseRow(0);
  GuidManager::Instance().ShowGuidPanel_New(GetChild("btn_money"));
}

void GunPanel::CheckGuid_Upgrade() {
  GuidManager::Instance().ShowGameTipOnce(UpgradeLesson::kFallsShortTip, [window = Ref(this)] {
    if (window) GuidManager::Instance().ShowGuidPanel_New(window->GetChild("btn_upgrade"));
  });
}

// ---- What the player does

void GunPanel::ChooseTab(WeaponType type) {
  if (type == windowItem->type) return;
  PlaySound(UISound::Click);
  ListWeapons(type);
  // ListWeapons leaves the stat bars alone; the hooks of this transition bring them up to date.
  GetTransition("changeAnime").Play();
}

void GunPanel::ChooseRow(int index) {
  if (MissionStart::IsRunning()) return;
  PlaySound(UISound::Click);
  // From here Selected() is the new weapon. MarkSeen must come after this and before UpdateInfo,
  // which draws the row's new state.
  const int lastIndex = std::exchange(selectIndex, index);
  GetController("tipAniType").SetPage(kNoHint);
  MarkSeen(Selected());
  UpdateInfo();
  // A second click on the same row redraws the state but leaves the staged gun and the animations
  // as they are.
  if (index == lastIndex) return;

  UpdatePrefab();
  GetTransition("changeAnime").Play();
  GetTransition("btnShow").Play();
  GetChild<ui::List>("list_gun")
      .RevealRow(GunList::RowToReveal(index, lastIndex, std::ssize(weapons)), ui::Animate::Yes);
}

void GunPanel::Buy(ItemType currency) {
  PlaySound(UISound::Click);
  GuidManager::Instance().HideGuidPanel_New();
  const auto [coins, diamonds] = Selected().GetUnlockPrice();
  // Nothing is asked first, so this runs before the call returns.
  const auto bought = [this, isGuided = FirstRifle::IsDue()] {
    GetController("tipAniType").SetPage(kNoHint);
    StagedGun::Hide();
    // isGuided was read before the purchase, since owning the rifle may end what IsDue tests.
    if (!isGuided) return;
    QZSDKManager::Instance().GuideLog(GuideStep::Step5);
    GetChild("btn_back/ggragh_effect").SetVisible(true);
  };
  // Unlike the callback above, this one may run after the window has gone or been hidden, so it
  // holds a Ref and checks both. It restages the gun that the purchase hid.
  const auto closed = [window = Ref(this)] {
    if (window && window->mainUI->Visible()) window->UpdatePrefab();
  };
  WeaponPurchase{.id = Selected().id,
                 .currency = currency,
                 .price = currency == ItemType::Coin ? coins : diamonds,
                 .bought = bought,
                 .closed = closed}
      .Start();
}

// Nothing is redrawn here; CheckWeaponSelect does that when WeaponEquiped arrives.
void GunPanel::Equip() {
  PlaySound(UISound::GunEquiped);
  WeaponManager::Instance().SelectWeapon(Selected().id);
  MarkSeen(Selected());
}

// A weapon of another chapter ends the preparation of the mission.
void GunPanel::CheckWeaponSelect() {
  // Preparing chapter 3 and equipping a weapon of level 2 clears startGame: Mission() turns null,
  // the tabs return and the start is withdrawn. Nothing in this class sets the flag again.
  if (WeaponManager::Instance().curWeaponData->GetLevel() != windowItem->curChapter) windowItem->startGame = false;
  Refresh();
}

void GunPanel::Upgrade() {
  if (MissionStart::IsRunning()) return;
  PlaySound(UISound::Click);
  GuidManager::Instance().HideGuidPanel_New();
  MarkSeen(Selected());
  // The mission goes along only if the selected weapon is the equipped one; otherwise the upgrades
  // open for the weapon alone. Both values are fixed before the fade begins.
  GetTransition("commonHide").Play([id = Selected().id, mission = IsSelectionEquipped() ? Mission() : nullptr] {
    FairyUIManager& windows = FairyUIManager::Instance();
    if (mission) {
      windows.ShowPartsForMission(*mission);
    } else {
      windows.ShowShengJiPanel(TiaoZhuanType::WeaponToUpgrade, id);
    }
    // Hidden last, because GunModePanel is hidden once neither the list nor the parts window is
    // left.
    windows.HideWuQiKuPanel();
  });
}

void GunPanel::Start() {
  PlaySound(UISound::Click);
  if (windowItem->yesAction) windowItem->yesAction();
}

void GunPanel::GoBack() {
  if (MissionStart::IsRunning()) return;
  PlaySound(UISound::Cancel);
  GuidManager::Instance().HideGuidPanel_New();
  GetTransition("commonHide").Play([this] {
    // Reset before the next window opens, so that it does not find the route that led here.
    FairyUIManager::Instance().tiaoZhuanType = TiaoZhuanType::None;
    HideCurPanel();
    ShowPanel(WayBackFromGunList(cameBy));
  });
}

const MissionEntity* GunPanel::Mission() const {
  if (!windowItem->startGame) return nullptr;
  return ConfigManager::Instance().GetMissionEntity(windowItem->curChapter, windowItem->curLevel);
}

bool GunPanel::IsSelectionEquipped() const { return Selected().id == WeaponManager::Instance().curWeaponID; }

// A weapon of the same level as the one the player came with keeps the start on offer once it is
// equipped. A record with buyGun set never offers it.
bool GunPanel::OffersStart() const {
  return Mission() && !windowItem->buyGun && IsSelectionEquipped() && Selected().GetLevel() == missionWeaponLevel;
}
