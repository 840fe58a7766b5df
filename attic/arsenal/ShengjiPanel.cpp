/*
 * Lets the player choose a part of a weapon, see what its next level adds, and see the price or a
 * gift. DoShowAnimation sets the subject and shows the weapon, then FollowRoute and CheckGuid may
 * select a part according to how the player came here. Selections pass through Select, which
 * updates the stage and calls Refresh to redraw parts, stats and offer from selectCom, recommended
 * and gift. OnStep keeps the offer current while upgrades are waiting, and the weapon notification
 * fits a new part and redraws.
 */
#include "attic/arsenal/ShengjiPanel.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/arsenal/guns/GunRow.h"
#include "game/arsenal/parts/PartPurchase.h"
#include "game/arsenal/parts/PartRow.h"
#include "game/arsenal/parts/UpgradeLesson.h"
#include "game/arsenal/stage/GunView.h"
#include "game/core/DebugUtil.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/WeaponUpdate.h"
#include "game/core/notifications/WeaponUpgradeEffect.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/pieces/StatBar.h"
#include "game/ui/pieces/WindowEffect.h"
#include "game/ui/records/ShengjiPanelItem.h"

namespace {

// The pages of "control_state" are those of PricePage, and this one.
constexpr int kFreeClipPage = 7;

constexpr int kLevelBeforeMuffler = 5;
constexpr float kShineSeconds = 1.5f;

// The muffler can be chosen once level 5 of chapter 1 has been passed.
bool IsMufflerOpen() { return CampaignRoute::IsPassed(1, kLevelBeforeMuffler); }

void PointIfShown(ui::Object& button) {
  if (button.IsShown()) GuidManager::Instance().ShowGuidPanel_New(button);
}

// The cheapest of the parts that add to something which the mission misses; `none` if there is no such part.
ComponentCategory CheapestHelp(const WeaponData& weapon, const RequirementChecks& met) {
  using enum ComponentCategory;
  std::vector<ComponentCategory> helpful;
  if (!met[Requirement::Zoom]) helpful.push_back(scope);
  if (!met[Requirement::Clip]) helpful.push_back(clip);
  if (!met[Requirement::Damage]) helpful.push_back(body);
  // These two parts help with damage as well as range, so missing either demand brings them in. If
  // damage alone is missed, body, muzzle and grip compete.
  if (!met[Requirement::Damage] || !met[Requirement::Range]) helpful.insert(helpful.end(), {muzzle, grip});
  // Parts without a price for a next level go first, because priceOf reads the price without
  // checking that there is one.
  std::erase_if(helpful, [&](ComponentCategory part) { return !weapon.NextLevelPrice(part); });
  const auto priceOf = [&](ComponentCategory part) { return weapon.NextLevelPrice(part)->amount; };
  // Scope at 300 and clip at 200 give clip. At equal prices the part added first wins.
  return helpful.empty() ? none : std::ranges::min(helpful, {}, priceOf);
}

}  // namespace

void ShengjiPanel::OnInit() {
  Instance = this;
  view = &GunView::Of(GetChild<ui::Image>("graph_weapon"));
  coinButton = &GetChild("btn_upgrade_coin");
  diamondButton = &GetChild("btn_upgrade_diam");
  GetChild<ui::List>("list_com").SetRenderer(this, &ShengjiPanel::RenderPart);
}

void ShengjiPanel::OnAddEvent() {
  EngineNotifications::WeaponUpgradeEffect.Add(this, &ShengjiPanel::PlayUpgradeEffect);
  EngineNotifications::WeaponUpdate.Add(this, [this] {
    // The notification can arrive while the window is hidden or before the weapon has a stage,
    // when there is nothing to fit the part on.
    if (!mainUI->Visible() || !view->Stage()) return;
    view->Stage()->FitNewPart(selectCom);
    Refresh();
  });
}

void ShengjiPanel::DoShowAnimation() {
  GuidManager::Instance().HideGuidPanel_New();
  subject = UpgradeSubject::Of(Argument<ShengjiPanelItem>().get());
  // Cleared at each showing, so a choice or gift from the last visit doesn't carry over to another
  // weapon.
  selectCom = recommended = ComponentCategory::none;
  gift = Gift::None;
  // Comes before FollowRoute, which may call Select, and that uses the stage of the view.
  view->Show(subject.weapon->id, false, GunPanelType::PartsPanel, true);
  const Festival festival = WeaponManager::GetWeaponFestival(*subject.weapon->weaponEntity);
  GetChild("graph_hudtouch").GetController("festival").SetPage(static_cast<int>(festival));
  GetChild("Ggraph_Effect").SetVisible(false);

  FollowRoute();
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
  CheckGuid();
}

void ShengjiPanel::OnStep() {
  if (waitsRunning == 0) return;
  // Another number means that a wait has ended or begun, so the rows and stats are redrawn too.
  // With 2 noted and 1 running, Refresh stores 1, and later steps redraw just the offer with its
  // timer.
  if (PartPurchase::RunningWaits(*subject.weapon) != waitsRunning) return Refresh();
  ShowOffer();
}

void ShengjiPanel::FollowRoute() {
  using enum TiaoZhuanType;
  const TiaoZhuanType route = FairyUIManager::Instance().tiaoZhuanType;
  if (route == FailFreeToUpgradeClip) {
    // This route gives a clip level for free, so the clip is selected as a gift and no advice is
    // worked out.
    Select(ComponentCategory::clip, Gift::Clip);
    return PointIfShown(GetChild("btn_free"));
  }
  const bool advises =
      route == ChooseToUpgradeGun || route == WeaponToUpgrade || route == HomeToUpgrade || route == FailToUpgrade;
  // Without a mission there are no demands to compare the weapon with.
  if (!advises || !subject.mission) return;
  recommended =
      CheapestHelp(*subject.weapon, MissionsManager::Instance().ContrastWeaponAndChapterData(subject.mission->id));
  // The other routes mark the recommended part in the list but leave the selection to the player.
  if (route == ChooseToUpgradeGun) Select(recommended);
}

// There is room for one tip at a time: the second waits for the first.
void ShengjiPanel::CheckGuid() {
  // On the first visit the muffler lesson starts from this tip's callback; on later visits no tip
  // is shown and the line below starts it at once.
  const bool isFirstVisit =
      GuidManager::Instance().ShowGameTipOnce(UpgradeLesson::kOlderWindowTip, [window = Ref(this)] {
        if (!window) return;
        window->Select(ComponentCategory::scope);
        PointIfShown(*window->coinButton);
        window->TeachMuffler();
      });
  if (!isFirstVisit) TeachMuffler();
}

void ShengjiPanel::TeachMuffler() {
  // The lesson needs an open muffler, an unfinished lesson and a sniper rifle, as the muffler row
  // is hidden for other weapons.
  if (!IsMufflerOpen() || !UpgradeLesson::IsUnfinished() || subject.weapon->WeaponTypeGet() != WeaponType::Sniper) {
    return;
  }
  Select(ComponentCategory::muffler, Gift::Muffler);
  GuidManager::Instance().HideGuidPanel_New();
  GuidManager::Instance().ShowGameTipWindow(UpgradeLesson::kReadyTip, [window = Ref(this)] {
    // ShowOffer puts the free muffler on the diamond button, so the finger points there.
    if (window) PointIfShown(*window->diamondButton);
  });
}

void ShengjiPanel::Refresh() {
  if (!subject.weapon) return;
  // Noted for OnStep, which compares the running waits with it to see whether a full redraw is
  // due.
  waitsRunning = PartPurchase::RunningWaits(*subject.weapon);
  // `none` follows the real parts in the enum, so its number is also their count. RenderPart turns
  // the row index back into a part.
  GetChild<ui::List>("list_com").SetCount(static_cast<int>(ComponentCategory::none));
  ShowStats();
  ShowOffer();
}

void ShengjiPanel::RenderPart(int index, ui::Panel& row) {
  const auto part = static_cast<ComponentCategory>(index);
  PartRow::Present(*subject.weapon, part, part == selectCom, row);
  row.GetController("recommendParts").SetPage(part == recommended ? 1 : 0);
  // Hidden and not left out, so the row indexes still match the enum for other weapons.
  row.SetVisible(part != ComponentCategory::muffler || subject.weapon->WeaponTypeGet() == WeaponType::Sniper);
  row.SetClick([this, part] { ChoosePart(part); });
}

// What the selected part adds, and for the other stats what the weapon can reach.
void ShengjiPanel::ShowStats() const {
  ui::Panel& stats = GetChild("com_property");
  GunRow::PresentTitle(*subject.weapon, stats);
  const PartLevel next = subject.weapon->GetNextLevelData1(selectCom);
  for (const WeaponStat& stat : WeaponStat::All()) {
    ui::Panel& bar = StatBar::Of(stats, stat);
    StatBar::ShowGain(bar, stat, *subject.weapon, next, nullptr);
    // A bar that gains nothing from the selected part shows what the weapon can reach instead, so
    // ShowGain has to run first.
    if (!StatBar::IsGaining(bar)) StatBar::ShowReach(bar, stat, *subject.weapon, nullptr);
  }
}

void ShengjiPanel::ShowOffer() const {
  ui::Controller& page = GetController("control_state");
  // Gifts are settled before any price is worked out. The clip has a page of its own, while the
  // muffler borrows the diamond page with its button marked as free.
  if (gift == Gift::Clip) return page.SetPage(kFreeClipPage);
  if (gift == Gift::Muffler) {
    PriceButton::ShowFree(*diamondButton);
    return page.SetPage(static_cast<int>(PricePage::Diamonds));
  }

  // Worked out from the present time at each call, so the timer text moves on when OnStep repeats
  // it.
  const PartOffer offer = PartOffer::Of(*subject.weapon, selectCom, TimeMgr::Instance().UtcNow());
  page.SetPage(static_cast<int>(offer.page));
  PriceButton::Show(*coinButton, offer.money.currency, offer.money.amount);
  PriceButton::Show(*diamondButton, ItemType::Diamond, offer.diamonds);
  PriceButton::Show(GetChild("btn_quickUpgrade"), ItemType::Diamond, offer.speedUpDiamonds);
  GetChild<ui::Label>("com_timer").SetTitle(offer.TimerText());
}

void ShengjiPanel::PlayUpgradeEffect() {
  if (!mainUI->Visible()) return;
  ui::Graph& holder = GetChild<ui::Graph>("Ggraph_Effect");
  holder.SetVisible(true);
  WindowEffect::Play(holder, "particles/UI/GuaDian_98K");
  // Drops the timer of an earlier shine. With upgrades at 0 and 1 seconds the effect goes out at
  // 2.5, where the old timer would have hidden it at 1.5.
  StopAllRoutines();
  After(Wait::Seconds(kShineSeconds), [&holder] { holder.SetVisible(false); });
}

void ShengjiPanel::ChoosePart(ComponentCategory part) {
  PlaySound(UISound::Click);
  if (part == ComponentCategory::muffler && !IsMufflerOpen()) {
    // A tap on the locked muffler clears the selection, so no offer for an earlier part stays
    // beside the tip.
    Select(ComponentCategory::none);
    return ShowTip(TranslateText("silencer_tip"));
  }
  // Tapping the selected part again changes nothing, so a gift on it remains.
  if (part == selectCom) return;
  DebugUtil::Log("{0}", part);
  Select(part);
  GetTransition("btnShow").Play();
}

void ShengjiPanel::Select(ComponentCategory part, Gift given) {
  // Part and gift are stored before Refresh, which reads both. The stage must exist by now, so the
  // weapon has to be shown first.
  selectCom = part;
  gift = given;
  view->Stage()->UpdateCommpentWithParts(part);
  Refresh();
}
