/*
 * Runs the window in which one weapon's parts are chosen, paid for and fitted. DoShowAnimation
 * settles weapon, mission and route, then Refresh works out what the mission still needs and
 * redraws; a successful purchase or installation comes back to Refresh through Deliver. The part
 * in selectCom steers the rows, price buttons, stat bars and the gun on the stage, so whatever
 * concerns the part just bought must run before Refresh, which can replace it. The page of
 * startBtnState is shared in the same way: UpgradeAll sets it, while Recommend, ShowSelection and
 * ShowReadiness read or change it.
 */
#include "game/arsenal/parts/PartsPanel.h"

#include <algorithm>
#include <utility>

#include "engine/ui/Ui.h"
#include "game/arsenal/guns/GunRow.h"
#include "game/arsenal/guns/StagedGun.h"
#include "game/arsenal/parts/PartLooks.h"
#include "game/arsenal/parts/PartPurchase.h"
#include "game/arsenal/parts/PartRow.h"
#include "game/arsenal/parts/PartsBarEffect.h"
#include "game/arsenal/parts/UpgradeLesson.h"
#include "game/arsenal/parts/UpgradeSubject.h"
#include "game/arsenal/stage/WeaponShowManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/menus/MissionStart.h"
#include "game/menus/WeaponCheck.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/WeaponStat.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/ShopPanel.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/pieces/StatBar.h"
#include "game/ui/pieces/WindowEffect.h"
#include "game/ui/records/ShengjiPanelItem.h"

namespace {

// The pages of "startBtnState": the weapon is not ready, it is, it is and the player has gone back to its parts, or all
// that it needs is being fitted.
enum Readiness { kNotReady, kReady, kReadyAndBrowsing, kUpgradingAll };

// The pages of the mark's "side": where its caption stands clear of the gun.
enum MarkSide { kBelow, kAbove, kBeside };

// The value none doubles as the count, so it must stay behind the real categories, numbered from 0
// without gaps: RenderRow casts row indices straight to categories.
constexpr int kPartCount = static_cast<int>(ComponentCategory::none);
constexpr float kReadyTipDelay = 1;
// While all is upgraded at once: before the first part, for each, and to see that the weapon is ready.
constexpr float kSecondsBeforeParts = 0.5f;
// Three parts that leave the weapon ready take 0.5 + 3 * 0.35 + 0.8 = 2.35 seconds of waiting.
constexpr float kSecondsAPart = 0.35f;
constexpr float kSecondsReady = 0.8f;

MarkSide SideOfMark(ComponentCategory part) {
  if (part == ComponentCategory::scope) return kAbove;
  return part == ComponentCategory::ammo ? kBeside : kBelow;
}

}  // namespace

void PartsPanel::OnInit() {
  // No weapon is known yet, so this just ties callbacks; the list gets its count later, in
  // ShowSelection.
  GetChild<ui::List>("list_gunpart").SetRenderer(this, &PartsPanel::RenderRow);
  moneyButton = &GetChild<ui::Button>("com_btnup/btn_moneyup");
  moneyButton->SetClick([this] { Pay(PartPayment::Money); });
  diamondButton = &GetChild<ui::Button>("com_btnup/btn_diomandup");
  diamondButton->SetClick([this] { Pay(PartPayment::Diamonds); });
  GetChild("com_btnup/btn_upgradenow").SetClick([this] { Pay(PartPayment::SpeedUp); });
  GetChild("com_btnup/btn_equip").SetClick(this, &PartsPanel::Install);
  GetChild("com_start/btn_continue").SetClick(this, &PartsPanel::Continue);
  GetChild("btn_all").SetClick([this] { StartRoutine(UpgradeAll()); });
  GetChild("btn_back").SetClick(this, &PartsPanel::GoBack);
}

void PartsPanel::DoShowAnimation() {
  const auto record = Argument<ShengjiPanelItem>();
  const UpgradeSubject subject = UpgradeSubject::Of(record.get());
  weaponData = subject.weapon;
  missionEntity = subject.mission;
  stage = StagedGun::ShowWithParts(weaponData->id);

  const TiaoZhuanType route = FairyUIManager::Instance().tiaoZhuanType;
  isBoss = record && record->isBoss;
  // Both halves matter: on another route a known mission still reaches the stat bars, but no parts
  // are proposed and the hint stays hidden.
  prepares = missionEntity && (route == TiaoZhuanType::ChooseToUpgradeGun || route == TiaoZhuanType::FailToUpgrade);
  if (missionEntity) {
    GetChild<ui::Text>("com_start/btn_continue/text_PowerNumber")
        .SetText(ToText(MissionStart::StaminaCost(*missionEntity)));
  }
  // Must precede Refresh. Recommend reads this page, and a kUpgradingAll left over from an earlier
  // run would keep it from choosing a part.
  GetController("startBtnState").SetPage(kNotReady);
  // Cleared because Recommend leaves selectCom alone when nothing is being prepared, and the last
  // visit's part would stay selected. On the way back from the shop the old choice returns below,
  // even in place of a recommended part.
  const ComponentCategory partLeft = std::exchange(selectCom, ComponentCategory::none);
  celebrated = nullptr;

  Refresh();
  const bool isBackFromShop = FairyUIManager::Instance().PanelIsShow(PanelName::ShopPanel);
  if (isBackFromShop && partLeft != ComponentCategory::none) SelectPart(partLeft);
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
  // Stands before the start of UpgradeAll, which blocks touch while it runs; placed after it, this
  // line could undo that.
  mainUI->SetTouchable(true);
  if (record && record->atOnce == UpgradeAtOnce::Yes) StartRoutine(UpgradeAll());
  // Follows Refresh, because PointAtPayment asks which buttons are shown.
  if (UpgradeLesson::IsRunning()) PointAtPayment();
  QZSDKManager& platform = QZSDKManager::Instance();
  After(Wait::RealSeconds(platform.adWaitTime), [&platform] { platform.ShowAdAndVideo(AdPosition::kPartsWindow); });
}

void PartsPanel::OnLanguageChange() {
  if (weaponData) ShowSelection();
}

void PartsPanel::OnStep() {
  // This also covers the time before the first show, when weaponData is null and the count still
  // 0.
  if (waitsRunning == 0) return;
  const PartOffer offer = PartPurchase::Offer(*weaponData, selectCom);
  // As long as the number of waits is the one last drawn, renewing the timer and its price is
  // enough. When it drops from 2 to 1, say, ShowSelection redraws the rows and stores 1, so the
  // transition below plays once and not at each step.
  if (PartPurchase::RunningWaits(*weaponData) == waitsRunning) return ShowWait(offer);
  ShowSelection();
  if (offer.page == PricePage::Arrived) GetChild("com_btnup").GetTransition("btnShow").Play();
}

void PartsPanel::OnLateFrame() {
  // Without a stage or a selected part the target is null, as GetPointByType returns null for
  // none.
  StagedGun::PinTo(GetChild("com_mark"), stage ? stage->GetPointByType(selectCom) : nullptr);
  StagedGun::PinTo(GetChild("ggragh_effect"), celebrated.Get());
}

// ---- Showing

void PartsPanel::Refresh() {
  Recommend();
  if (prepares && needUpComponents.empty()) ShowReadiness();
  ShowSelection();
}

// Also after each purchase the selection goes to the part that is needed most.
void PartsPanel::Recommend() {
  needUpComponents.clear();
  GetChild("btn_all").SetVisible(false);
  if (!prepares) return;
  const RequirementChecks met = MissionsManager::Instance().ContrastWeaponAndChapterData(missionEntity->id);
  needUpComponents = UpgradeAdvisor::Propose(*weaponData, met, *missionEntity);
  // While all is upgraded, selectCom falls back to none here after each delivery; UpgradeAll sets
  // it anew for its next step.
  const bool choosesPart = !needUpComponents.empty() && GetController("startBtnState").Page() != kUpgradingAll;
  selectCom = choosesPart ? needUpComponents.front().category : ComponentCategory::none;
  if (const std::optional<UpgradePlan> all = WeaponCheck::AffordableUpgrades(*missionEntity)) {
    // For a single step the ordinary payment button does the same, so this one needs at least two.
    GetChild("btn_all").SetVisible(all->steps.size() > 1);
    PriceButton::Show(GetChild("btn_all"), ItemType::Coin, all->price);
  }

  // A weapon whose parts are used up may go, though it falls short.
  const bool fits = Requirements::StatsSuffice(met);
  const MissionId id = MissionId::Parse(missionEntity->id);
  ui::Label& hint = GetChild<ui::Label>("com_hint");
  hint.GetController("met").SetPage(fits ? 1 : 0);
  hint.SetTitle(Format(TranslateText(fits ? "armory_meets_mission" : "armory_falls_short"), id.chapter, id.level));
}

void PartsPanel::ShowReadiness() {
  // UpgradeAll looks for this page after its last part to decide whether to go on into the
  // mission, so it has to replace kUpgradingAll.
  GetController("startBtnState").SetPage(kReady);
  GetChild("com_start").GetTransition("ready").Play();
  if (!UpgradeLesson::IsRunning()) return;
  After(Wait::Seconds(kReadyTipDelay), [this] {
    // Asked again, because the player may have started the mission during the delay, which
    // finishes the lesson.
    if (!UpgradeLesson::IsRunning()) return;
    // The tip may be closed after this window is gone; the Ref lets the callback notice that.
    GuidManager::Instance().ShowGameTipWindow(UpgradeLesson::kReadyTip, [window = Ref(this)] {
      if (window) GuidManager::Instance().ShowGuidPanel_New(window->GetChild("com_start/btn_continue"));
    });
  });
}

void PartsPanel::ShowSelection() {
  GetChild("com_hint").SetVisible(prepares);
  // Stored along with the redraw of the list, so that OnStep compares with what the rows really
  // show.
  waitsRunning = PartPurchase::RunningWaits(*weaponData);
  GetChild<ui::List>("list_gunpart").SetCount(kPartCount);
  ShowOffer();
  const bool showsWhole = GetController("startBtnState").Page() == kUpgradingAll;
  // During kUpgradingAll the stage keeps the whole gun in view, although selectCom names the part
  // being bought.
  if (stage) stage->UpdateCommpentWithParts(showsWhole ? ComponentCategory::none : selectCom);

  ui::Panel& stats = GetChild("com_attribute");
  GunRow::PresentTitle(*weaponData, stats);
  const PartLevel next = weaponData->GetNextLevelData1(selectCom);
  for (const WeaponStat& stat : WeaponStat::All()) {
    StatBar::ShowGain(StatBar::Of(stats, stat), stat, *weaponData, next, missionEntity);
  }

  if (selectCom == ComponentCategory::none) return;
  const int level = weaponData->GetComponentCategoryLevel(selectCom);
  const bool hasNext = weaponData->GetNextLevelData(selectCom).has_value();
  GetChild("com_mark").GetController("side").SetPage(SideOfMark(selectCom));
  GetChild<ui::Text>("com_mark/text_part").SetTextId(PartLooks::NameId(selectCom));
  GetChild<ui::Text>("com_mark/text_step")
      .SetText(Format(TranslateText(hasNext ? "part_next_level" : "part_level"), level, level + 1));
}

// The muffler has its row, which is never shown.
void PartsPanel::RenderRow(int index, ui::Panel& row) {
  const auto part = static_cast<ComponentCategory>(index);
  PartRow::Present(*weaponData, part, part == selectCom, row);
  // The page number is the count of proposals for this part, so 0 leaves the row unmarked.
  row.GetController("recommendParts").SetPage(std::ranges::count(needUpComponents, part, &NeedUpComponent::category));
  row.SetVisible(part != ComponentCategory::muffler);
  row.SetClick([this, part] { ChoosePart(part); });
}

void PartsPanel::ShowOffer() {
  const PartOffer offer = PartPurchase::Offer(*weaponData, selectCom);
  ui::Panel& buttons = GetChild("com_btnup");
  // The lesson's gift stands there alone: beside it, a price would shine brighter.
  const bool isGift = UpgradeLesson::HasGift() && offer.page == PricePage::Both;
  // The gift changes the page only where both prices would appear; a running wait or an arrived
  // part keeps its own page.
  buttons.GetController("type").SetPage(static_cast<int>(isGift ? PricePage::Diamonds : offer.page));
  buttons.GetController("gift").SetPage(isGift);

  // A price in tokens stands beside the coin too.
  ui::Button& money = *moneyButton;
  PriceButton::Show(money, offer.money.currency, offer.money.amount);
  money.Child<ui::Loader>("gloader_icon").SetUrl(ItemManager::GetItemURL(NameOf(ItemType::Coin)));
  money.SetTitle(offer.waitMinutes > 0 ? Format(TranslateText("arrivalTime_title"), offer.waitMinutes)
                                       : TranslateText("upgrade_desc01"));
  if (offer.diamonds > 0) {
    PriceButton::Show(*diamondButton, ItemType::Diamond, offer.diamonds);
  } else {
    // An amount of 0 is presented as free, not as a price of 0.
    PriceButton::ShowFree(*diamondButton);
  }
  ShowWait(offer);
}

void PartsPanel::ShowWait(const PartOffer& offer) {
  if (offer.page != PricePage::Waiting) return;
  GetChild<ui::Label>("com_btnup/btn_wait").SetTitle(offer.TimerText());
  PriceButton::Show(GetChild("com_btnup/btn_upgradenow"), ItemType::Diamond, offer.speedUpDiamonds);
}

// The lesson begins with its gift.
void PartsPanel::PointAtPayment() const {
  // If the diamond button is hidden the guide falls back to the money button, and if that is
  // hidden too, nothing is pointed at.
  ui::Button& button = UpgradeLesson::HasGift() && diamondButton->IsShown() ? *diamondButton : *moneyButton;
  if (button.IsShown()) GuidManager::Instance().ShowGuidPanel_New(button);
}

// ---- What the player does

void PartsPanel::ChoosePart(ComponentCategory part) {
  PlaySound(UISound::Click);
  // The click is heard even while a mission is starting, but the selection stays as it is.
  if (!MissionStart::IsRunning()) SelectPart(part);
}

void PartsPanel::SelectPart(ComponentCategory part) {
  // Tapping the selected row again ends here, with no redraw and no transition.
  if (std::exchange(selectCom, part) == part) return;
  ui::Controller& readiness = GetController("startBtnState");
  // Only kReady changes: in kUpgradingAll the page must survive until the last part.
  if (readiness.Page() == kReady) readiness.SetPage(kReadyAndBrowsing);
  ShowSelection();
  GetChild("com_btnup").GetTransition("btnShow").Play();
}

void PartsPanel::Pay(PartPayment payment) {
  PlaySound(UISound::Click);
  GuidManager::Instance().HideGuidPanel_New();
  // A refused payment leaves selection, bars and stage as they were.
  if (!PartPurchase::Pay(*weaponData, selectCom, payment)) return;
  PlaySound(UISound::GunUp);
  // The growth has to play first: it reads the bars and selectCom as they stand for the paid part,
  // and Refresh, called by Deliver, overwrites both.
  PlayGrowth();
  Deliver();
}

// Part by part, before the whole gun, and on into the mission. What takes time is only ordered, and keeps the player
// here.
Routine PartsPanel::UpgradeAll() {
  // The plan is made afresh at the start and then kept: the steps run from this copy even though
  // Recommend asks for a new one after each part.
  const std::optional<UpgradePlan> all = WeaponCheck::AffordableUpgrades(*missionEntity);
  if (!all) co_return;
  ui::Controller& readiness = GetController("startBtnState");
  // Set before the first ShowSelection, which reads the page to keep the whole gun in view.
  readiness.SetPage(kUpgradingAll);
  mainUI->SetTouchable(false);
  selectCom = ComponentCategory::none;
  ShowSelection();
  co_await Wait::RealSeconds(kSecondsBeforeParts);
  for (const ComponentCategory part : all->steps) {
    selectCom = part;
    ShowSelection();
    // A part whose wait is over has been paid for, so it is installed; the others are bought with
    // money. Both read selectCom, which is why it is set first.
    PartPurchase::Offer(*weaponData, part).page == PricePage::Arrived ? Install() : Pay(PartPayment::Money);
    co_await Wait::RealSeconds(kSecondsAPart);
  }

  // The page is kReady if the Refresh after some part found nothing left to propose. Otherwise a
  // part was refused or is still needed.
  if (readiness.Page() == kReady) {
    co_await Wait::RealSeconds(kSecondsReady);
    Continue();
  } else {
    // Leaving kUpgradingAll before Refresh lets Recommend select a part again.
    readiness.SetPage(kNotReady);
    Refresh();
  }
  mainUI->SetTouchable(true);
}

void PartsPanel::Install() {
  PlaySound(UISound::Click);
  if (PartPurchase::Install(*weaponData, selectCom)) Deliver();
}

// The bars still show what the part was going to add.
void PartsPanel::PlayGrowth() {
  for (const WeaponStat& stat : WeaponStat::All()) {
    const ui::Panel& bar = StatBar::Of(GetChild("com_attribute"), stat);
    // Bars that the part does not raise get no sparks.
    if (StatBar::IsGaining(bar)) PartsBarEffect::In(bar.Child<ui::Graph>("ggragh_effect")).SetLevelUp();
  }
  // Remembers the point itself, since selectCom may name another part by the time OnLateFrame pins
  // the effect.
  celebrated = stage ? stage->GetPointByType(selectCom) : nullptr;
  WindowEffect::Play(GetChild<ui::Graph>("ggragh_effect"), "particles/UI/UI_bujianshengji");
  if (stage) stage->Shake();
}

void PartsPanel::Deliver() {
  // A part with a wait is merely ordered, so the gun shows no change yet. This must run before
  // Refresh moves selectCom on.
  if (stage && !weaponData->GetWaitTime(selectCom)) stage->FitNewPart(selectCom);
  Refresh();
  GetChild("com_btnup").GetTransition("btnShow").Play();
}

void PartsPanel::Continue() {
  if (!missionEntity || MissionStart::IsRunning()) return;
  PlaySound(UISound::Click);
  GuidManager::Instance().HideGuidPanel_New();
  // With a boss mission the button leads back to the map, and neither stamina nor the lesson is
  // touched.
  if (isBoss) {
    ShowPanel(PanelName::MapPanel);
    return FairyUIManager::Instance().HideShengJiPanel();
  }

  MissionStart::Fare fare{MissionStart::StaminaCost(*missionEntity), CostType::None};
  // Stamina is waived only if it falls short: at a cost of 5, a player with 3 pays 0, while one
  // with 8 pays the full 5.
  if (UpgradeLesson::IsUnfinished() && !ItemManager::Instance().CanAfford(ItemType::Power, fare.stamina)) {
    fare.stamina = 0;
  }
  // Finish must come after the fare is settled, because it ends the unfinished state that the
  // waiver depends on.
  UpgradeLesson::Finish();
  MissionStart::PayAndLoad(*missionEntity, fare, &GetChild("com_start/btn_continue"));
}

void PartsPanel::GoBack() {
  if (MissionStart::IsRunning()) return;
  PlaySound(UISound::Cancel);
  FairyUIManager& windows = FairyUIManager::Instance();
  switch (windows.tiaoZhuanType) {
    case TiaoZhuanType::WeaponToUpgrade:
      // The route is reversed before the gun list opens, so that the list already finds the new
      // value.
      windows.tiaoZhuanType = TiaoZhuanType::UpgradeToWeapon;
      windows.ShowWuQiKuPanel(weaponData->id);
      break;
    case TiaoZhuanType::ChooseToUpgradeGun:
    case TiaoZhuanType::FailToUpgrade:
    case TiaoZhuanType::FailFreeToUpgradeClip: ShowPanel(PanelName::MapPanel); break;
    default: ShowPanel(PanelName::HomePanel);
  }
  windows.HideShengJiPanel();
}
