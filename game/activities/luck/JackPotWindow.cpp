/*
 * Runs a light round cells filled from LotteryManager's HorseLempList and keeps the milestone
 * cards in step with its draws. A draw passes from AskForVideo through RunLight, MoveLight and
 * StopLight. The winning cell is settled before the light moves, so the animation only leads up to
 * it. The light's place stays in `lit` between draws, and the next run starts from there. List
 * index and cell number must agree, since the prize index is also used to find the cell.
 */
#include "game/activities/luck/JackPotWindow.h"

#include <cmath>

#include "engine/tween/Tweener.h"
#include "engine/ui/Ui.h"
#include "game/activities/luck/DescWindowItem.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/core/notifications/PotPlay.h"
#include "game/progression/ItemManager.h"
#include "game/sdk/AdPosition.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/DescWindow.h"
#include "game/ui/pieces/RewardTile.h"

namespace {

constexpr int kLapsOfTheLight = 4;
constexpr float kSecondsOfTheLight = 4.5f;

}  // namespace

void JackPotWindow::OnInit() {
  GetChild("btn_draw").SetClick(this, &JackPotWindow::AskForVideo);
  GetChild("btn_close").SetClick([this] { Dismiss(); });
  for (const Milestone milestone : LotteryManager::kMilestones) {
    // The milestone is captured by value because the loop variable is gone by the time of a click.
    Card(milestone).SetClick([this, milestone] { OnMilestone(milestone); });
  }
}

void JackPotWindow::OnAddEvent() {
  // Both notifications redraw only the count and the cards. The marquee is drawn in
  // OnLanguageChange alone.
  EngineNotifications::PotPlay.Add(this, &JackPotWindow::ShowMilestones);
  EngineNotifications::GotServerTime.Add(this, &JackPotWindow::ShowMilestones);
}

void JackPotWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
}

void JackPotWindow::OnLanguageChange() {
  ShowMarquee();
  ShowMilestones();
}

ui::Panel& JackPotWindow::Cell(int index) const { return GetChild(Format("btn_prize{0}", index)); }

ui::Panel& JackPotWindow::Card(Milestone milestone) const {
  return GetChild(Format("btn_milestone{0}", static_cast<int>(milestone)));
}

void JackPotWindow::ShowMarquee() {
  const std::vector<ItemSnatch>& prizes = LotteryManager::Instance().HorseLempList;
  for (int index = 0; index < std::ssize(prizes); ++index) {
    const ItemSnatch& prize = prizes[index];
    ui::Button& cell = Cell(index).As<ui::Button>();
    cell.GetController("quality").SetPage(static_cast<int>(prize.quality));
    cell.SetIcon(LotteryManager::GetJackURL(prize));
    cell.SetTitle(prize.IsItem() ? RewardTile::CountOf(ItemManager::AnalysisCode(LotteryManager::GetCode(prize)))
                                 : LotteryManager::GetItemName(prize));
    // The handler keeps a reference into HorseLempList, so the elements must stay where they are
    // for as long as the cell can be tapped.
    cell.SetClick([this, &prize] { Describe(prize); });
  }
}

void JackPotWindow::ShowMilestones() {
  const LotteryManager& lottery = LotteryManager::Instance();
  GetChild<ui::Text>("text_times").SetText(ToText(lottery.GetTimes()));
  for (const Milestone milestone : LotteryManager::kMilestones) {
    const int goal = static_cast<int>(milestone);
    ui::Panel& card = Card(milestone);
    ui::Controller& state = card.GetController("state");
    // Claimed is asked first and wins over claimable; what is neither is still to come.
    state.SetPage(state.FindPage(lottery.IsClaimed(milestone)     ? "claimed"
                                 : lottery.IsClaimable(milestone) ? "due"
                                                                  : "coming"));
    card.Child<ui::Text>("text_goal").SetText(Format(TranslateText("jackpot_draws"), goal));
    // Starting with 100.0f keeps the division out of integers: four draws towards a goal of 6 give
    // 66.7, and seven are cut to 100.
    card.Child<ui::ProgressBar>("bar_draws").SetValue(std::min(100.0f, 100.0f * lottery.GetTimes() / goal));
  }
  ui::Button& nine = Card(Milestone::Nine).As<ui::Button>();
  nine.SetIcon(lottery.GetNineRewardUrl());
  nine.SetTitle(lottery.GetRewardName());
}

void JackPotWindow::AskForVideo() {
  PlaySound(UISound::Click);
  // The window may be gone when the video ends, so the callback holds a Ref and tests it before
  // starting the light.
  QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kSpin, [window = Ref(this)] {
    if (window) window->RunLight();
  });
}

void JackPotWindow::RunLight() {
  LotteryManager& lottery = LotteryManager::Instance();
  lottery.SetEverDayFirstWatch();
  GetController("running").SetPage(1);
  const int cells = std::ssize(lottery.HorseLempList);
  const int prize = lottery.GetEndLemp();
  // The target counts laps from cell 0, not from `lit`. With 10 cells, the light at 3 and prize 7,
  // it runs from 3 to 47, and 47 % 10 is 7. Since `lit` is below the number of cells, the light
  // makes more than three laps wherever it starts.
  const int end = kLapsOfTheLight * cells + prize;
  Tweens()
      .Value(*mainUI, static_cast<float>(lit), static_cast<float>(end), kSecondsOfTheLight,
             [this, cells](float place) { MoveLight(static_cast<int>(std::lround(place)) % cells); })
      .SetEase(lottery.HorseLempCurve)
      .SetClock(TimeBase::Real)
      .OnComplete([this, reveal = lottery.GetReward(prize)] { StopLight(reveal); });
}

void JackPotWindow::MoveLight(int index) {
  // The tween reports many places that round to the same cell. Without this return the transitions
  // would restart and the sound would repeat for each of them.
  if (index == lit) return;
  Cell(lit).GetTransition("light").Stop();
  Cell(lit).GetTransition("dim").Play();
  lit = index;
  Cell(lit).GetTransition("dim").Stop();
  Cell(lit).GetTransition("light").Play();
  PlaySound(UISound::Slider);
}

void JackPotWindow::StopLight(std::function<void()> reveal) {
  PlaySound(UISound::JackpotReward);
  // The reward is revealed only after the "hit" transition, when the "running" controller is back
  // on page 0.
  Cell(lit).GetTransition("hit").Play([this, reveal = std::move(reveal)] {
    GetController("running").SetPage(0);
    reveal();
  });
}

void JackPotWindow::OnMilestone(Milestone milestone) {
  LotteryManager& lottery = LotteryManager::Instance();
  const bool isDue = lottery.IsClaimable(milestone);
  // A ninth milestone that is not due shows its prize instead of a tip. Describe plays the click
  // itself, so this return stands before PlaySound.
  if (!isDue && milestone == Milestone::Nine) return Describe(lottery.TodaysNinePrize());
  PlaySound(UISound::Click);
  if (!isDue) {
    // Two draws towards a goal of 6 leave 4 missing. Zero or less means the goal was reached, and
    // as the milestone is not claimable, the tip says it was claimed.
    const int missing = static_cast<int>(milestone) - lottery.GetTimes();
    return ShowTip(missing > 0 ? Format(TranslateText("jackpot_missing"), missing) : TranslateText("jackpot_claimed"));
  }
  switch (milestone) {
    case Milestone::Three: return lottery.GetThreeReward();
    case Milestone::Six: return lottery.GetSixReward();
    case Milestone::Nine: return lottery.GetNineReward();
  }
}

void JackPotWindow::Describe(const ItemSnatch& prize) const {
  PlaySound(UISound::Click);
  // For an ordinary item its name in a tip is enough. The luxury box is an item too, but goes on
  // to the window with weapons and pieces.
  if (prize.IsItem() && prize.item != ItemType::LuxuryBox) return ShowTip(LotteryManager::GetItemName(prize));
  ShowPanel(PanelName::DescWindow, std::make_shared<DescWindowItem>(prize));
}
