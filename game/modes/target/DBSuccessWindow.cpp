/*
 * Shows a won run's figures, title and coins, then lets the player double the coins by video or
 * leave. DoShowAnimation copies the payout and the lent weapon's id out of the mission before it
 * plays the transition, since the hooks and buttons set up in OnInit read these copies later.
 * Leaving goes through Push first, so a click on the next button may open the weapon offer instead
 * of the menus; a later click leaves once the offer is settled.
 */
#include "game/modes/target/DBSuccessWindow.h"

#include <algorithm>
#include <iterator>

#include "engine/ui/Ui.h"
#include "game/core/GameController.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/WeaponWindowPush.h"
#include "game/data/rows/TargetEntity.h"
#include "game/modes/target/TargetCtrl.h"
#include "game/progression/modes/TargetManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/results/MissionExit.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ActivityPanel.h"
#include "game/ui/panels/WeaponWindow.h"
#include "game/ui/pieces/Countdown.h"
#include "game/ui/records/WeaponWindowItem.h"

namespace {

constexpr float kBonusSeconds = 0.6f;
constexpr float kDoublingSeconds = 0.8f;

struct RangeTitle {
  const char* textId;
  float shareOfBullsEyes;
  bool isForMasters = false;  // who have time left, too
};
// Ordered from the easiest to the hardest, as ShowTitle takes the title before the first one that
// is missed. The share of 0 means that the first is reached by everybody.
constexpr RangeTitle kTitles[] = {{"popup_win_title", 0}, {"range_sharp", 0.4f}, {"range_master", 0.8f, true}};

}  // namespace

void DBSuccessWindow::OnInit() {
  PassWindow::OnInit();
  GetTransition("new_best").SetHook("cheer", [] { PlaySound(UISound::Reward); });
  GetTransition("show").SetHook("bonus", [this] {
    CountUp(GetChild<ui::Text>("com_rewards/text_get"), payout.mission, payout.Total(), kBonusSeconds);
  });
  GetChild("btn_ad").SetClick([this] { DoubleByVideo(ItemType::Coin, payout.Total(), [this] { ShowDoubled(); }); });
  GetChild("btn_next").SetClick([this] {
    if (LoadingSceneManager::IsLoading()) return;
    PlaySound(UISound::Click);
    if (!Push()) MissionExit::ToMenus(PanelName::ActivityPanel);
  });
}

void DBSuccessWindow::OnAddEvent() {
  EngineNotifications::WeaponWindowPush.Add(this, &DBSuccessWindow::WeaponWindowPush);
}

void DBSuccessWindow::DoShowAnimation() {
  PassWindow::DoShowAnimation();
  ++FairyUIManager::Instance().IoslockActivityTime;
  MissionDirector* const run = MissionDirector::Current();
  if (!run) return;

  payout = run->payout;
  ShowFigures();
  const WeaponTrial* const trial = run->GetWeaponTrial();
  offeredWeapon = trial ? ToText(trial->id) : "";

  ui::Panel& rewards = GetChild("com_rewards");
  rewards.Child<ui::Text>("text_get").SetText("+" + NumConversion(payout.mission));
  rewards.Child<ui::Text>("line_range/text_count").SetText(NumConversion(payout.mission));
  rewards.Child<ui::Text>("line_bonus/text_count").SetText(NumConversion(payout.bonus));
  PlaySound(UISound::Win);
  ShowEffect("SuccessLihua", "UISpine/SuccessLihua");
  // The buttons wait for the transition's end, so an early tap neither leaves nor starts the
  // video.
  GetChild("com_buttons").SetTouchable(false);
  GetTransition("show").Play([this] { GetChild("com_buttons").SetTouchable(true); });
}

void DBSuccessWindow::ShowFigures() const {
  const TargetEntity* const range = GameController::Instance().CurTargetEntity();
  // Without a range or a run the figures and the title stay as they are.
  if (!range || !TargetCtrl::Instance) return;
  const TargetCtrl& run = *TargetCtrl::Instance;
  const auto show = [this](std::string_view label, std::string text) {
    GetChild("com_figures").Child<ui::Text>(Format("{0}/text_num", label)).SetText(std::move(text));
  };
  const auto time = [](int seconds) {
    return Countdown::TextOf(TimeSpan::FromSeconds(seconds), Countdown::Form::Minutes);
  };
  GetChild<ui::Text>("text_range").SetTextId(range->title);
  show("lab_hits", Format("{0}/{1}", run.validHitNum, run.ShootBulletNum));
  show("lab_bullseyes", ToText(run.bullsEyes));
  show("lab_streak", ToText(run.bestStreak));
  // This is the time left on the clock, not the time taken.
  show("lab_time", time(ToInt(run.totalTime)));
  show("lab_best", time(TargetManager::BestTime(range->id)));
  GetController("record").SetPage(run.isBestTime);
  if (run.isBestTime) GetTransition("new_best").Play();
  ShowTitle(run);
}

void DBSuccessWindow::ShowTitle(const TargetCtrl& run) const {
  const auto bullsEyes = [&run](const RangeTitle& title) { return CeilToInt(title.shareOfBullsEyes * run.targetNum); };
  // Finds the first title not yet earned. With 10 targets the bounds are 0, 4 and 8 bull's-eyes: 5
  // of them stop at the third, so the second is shown and the third is named as next. With 8, too
  // few seconds left still stop it there.
  const auto next = std::ranges::find_if(kTitles, [&](const RangeTitle& title) {
    return run.bullsEyes < bullsEyes(title) || (title.isForMasters && ToInt(run.totalTime) < run.masterSeconds);
  });
  // The search can't stop at the first entry, since no count is below 0, so there is one before
  // it.
  GetChild<ui::Label>("label_title").SetTitleId(std::prev(next)->textId);
  if (next == std::end(kTitles)) return GetChild<ui::Text>("text_next").SetText("");
  GetChild<ui::Text>("text_next")
      .SetText(Format(FairyUIManager::GetLanguageStr(next->isForMasters ? "range_next_master" : "range_next"),
                      FairyUIManager::GetLanguageStr(next->textId), bullsEyes(*next), run.masterSeconds));
}

bool DBSuccessWindow::Push() {
  // An unlocked weapon needs no offer, so the caller goes on to the menus.
  if (offeredWeapon.empty() || WeaponManager::Instance().CheckWeaponUnlock(offeredWeapon)) return false;
  const auto offer = std::make_shared<WeaponWindowItem>();
  offer->weaponID = offeredWeapon;
  offer->settled = [self = Ref(this)] {
    // The offer may outlive this window, hence the check of the reference. Clearing the id makes
    // the next Push return false.
    if (self) self->offeredWeapon.clear();
  };
  FairyUIManager::Instance().ShowPanelNew(PanelName::WeaponWindow, offer);
  QZSDKManager::Instance().ShowPageLog(PageType::WeaponPush);
  return true;
}

// The offer makes way for the shortage window, and comes back after the diamonds' popup.
void DBSuccessWindow::WeaponWindowPush(bool show) {
  if (show) {
    Push();
  } else {
    FairyUIManager::Instance().DestroyPanel(PanelName::WeaponWindow);
  }
}

void DBSuccessWindow::ShowDoubled() {
  // Starts from the total that the bonus count ended on; the button is then switched off so that
  // the sum is doubled once.
  CountUp(GetChild<ui::Text>("com_rewards/text_get"), payout.Total(), 2 * payout.Total(), kDoublingSeconds);
  GetChild("btn_ad").SetEnabled(false);
}
