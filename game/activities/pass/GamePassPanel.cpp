/*
 * Draws the pass from PermitManager and turns taps into claims. Refresh is the centre: it sets the
 * counts of both lists, whose renderers are ShowLevel and ShowTask, and updates the dots and the
 * progress. Claim and ClaimAll first change the manager's state and then call Refresh, so nothing
 * on screen is adjusted by hand. The level columns read the manager directly, while the task rows
 * read the copy in `tasks`.
 */
#include "game/activities/pass/GamePassPanel.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/data/rows/PermitEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/daily/PermitManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/pieces/RewardTile.h"
#include "game/ui/pieces/WindowEffect.h"

namespace {

constexpr const char* kFreeButton = "btn_normalreward_1";
constexpr const char* kGoldButton = "btn_goldreward_1";
constexpr const char* kSecondGoldButton = "btn_goldreward_2";

// The pages of "receiveState".
enum PassRewardPage { kRewardUnreached, kRewardClaimable, kRewardClaimed };

// Free rewards have one button and gold ones two; `isdouble` sends a gold reward to the second.
const char* ButtonOf(const PermitReward& reward) {
  if (reward.type == PermitType::Normal) return kFreeButton;
  return reward.isdouble ? kSecondGoldButton : kGoldButton;
}

PassRewardPage PageOf(const PermitReward& reward) {
  const PermitManager& pass = PermitManager::Instance();
  // Claimed is tested before reached, as otherwise a claimed reward of a reached level would be
  // offered again.
  if (pass.IsClaimed(reward)) return kRewardClaimed;
  return pass.IsReached(*reward.level) ? kRewardClaimable : kRewardUnreached;
}

}  // namespace

void GamePassPanel::OnInit() {
  GetChild<ui::List>("list_reward").SetRenderer([this](int index, ui::Panel& column) {
    ShowLevel(PermitManager::GetPassRewardList()[index], column);
  });
  GetChild<ui::List>("list_task").SetRenderer(this, &GamePassPanel::ShowTask);
  GetChild("btn_receive").SetClick(this, &GamePassPanel::ClaimAll);
  for (const char* const tab : {"btn_task", "btn_pass"}) {
    GetChild(tab).SetClick([] { PlaySound(UISound::Click); });
  }
  GetChild("btn_back").SetClick([] {
    PlaySound(UISound::Cancel);
    FairyUIManager::Instance().HidePassPanel();
  });

  WindowEffect::Play(GetChild<ui::Graph>("ggragh_effect"), "particles/UI/UI_biejingyanwu");
  WindowEffect::Play(GetChild<ui::Graph>("com_leftpart/ggragh_effect"), "particles/UI/TwinkleStar_Gold1");
  WindowEffect::Play(GetChild<ui::Graph>("com_rightpart/ggragh_effect"), "particles/UI/UI_diandisaoguang");
}

// A new day draws its tasks one frame after the clock is heard, and those of yesterday would pay nothing.
void GamePassPanel::OnAddEvent() {
  EngineNotifications::GotServerTime.Add(this, [this] { After(Wait::NextFrame(), [this] { Refresh(); }); });
}

void GamePassPanel::DoShowAnimation() {
  PermitManager::Instance().Unlock();  // the gold track costs nothing
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
  // The level number is used directly as the row to scroll to.
  GetChild<ui::List>("list_reward").ScrollToRow(PermitManager::Instance().GetNowLevel(), ui::Animate::Yes);
}

void GamePassPanel::Refresh() {
  const std::vector<PermitEntity>& levels = PermitManager::GetPassRewardList();
  GetChild<ui::List>("list_reward").SetCount(static_cast<int>(levels.size()));
  // The last level also stands in a fixed column on the right, drawn by the same ShowLevel, so
  // that column needs the same children as a row of the list. The test guards back(), which must
  // not be called on an empty list.
  if (!levels.empty()) ShowLevel(levels.back(), GetChild("com_rightpart/com_level"));

  // The tasks are replaced before the count is set, because ShowTask uses its row index to look
  // into this vector.
  tasks = PassTask::List();
  GetChild<ui::List>("list_task").SetCount(static_cast<int>(tasks.size()));

  const PermitManager& pass = PermitManager::Instance();
  GetChild("btn_task/dot").SetVisible(pass.IsHaveCanGet());
  GetChild("btn_pass/dot").SetVisible(pass.DayHaveCanGet() || pass.WeekHaveCanGet());
  GetChild("btn_receive").SetGreyed(!pass.IsHaveCanGet());
  ShowProgress();
}

void GamePassPanel::ShowProgress() {
  const PermitManager& pass = PermitManager::Instance();
  const int level = pass.GetNowLevel();
  GetChild<ui::Text>("text_levelnumber").SetText(ToText(level));
  GetChild<ui::Text>("text_levelex").SetText(ToText(pass.Point()));
  GetChild<ui::Text>("text_maxex").SetText(Format("/{0}", pass.GetNextPoint()));

  const bool isAtTop = level >= PermitManager::GetMaxLevel();
  // If a level took 100 points, 340 points would fill the bar to 40. At the top there is no next
  // level, so the bar is shown full instead of starting over.
  const int gained = isAtTop ? PermitManager::kPointsPerLevel : pass.Point() % PermitManager::kPointsPerLevel;
  GetChild<ui::ProgressBar>("com_tasklevel/bar_level").SetValue(static_cast<float>(gained));
  GetChild<ui::Text>("com_tasklevel/text_level").SetText(isAtTop ? TranslateText("pass_max") : ToText(level + 1));

  // Once the pass has ended, the difference is negative; the maximum turns it into zeros on the
  // countdown.
  const TimeSpan left = std::max(TimeMgr::Instance().Until(pass.EndTime()), TimeSpan());
  GetChild<ui::Text>("text_passtime")
      .SetText(Format(TranslateText("daojishi_key4"), left.Days(), left.Hours(), left.Minutes(), left.Seconds()));
}

void GamePassPanel::ShowLevel(const PermitEntity& level, ui::Panel& column) {
  const PermitManager& pass = PermitManager::Instance();
  const int number = ParseInt(level.id);
  column.GetController("chooseState").SetPage(number == pass.GetNowLevel() ? 1 : 0);
  column.GetController("levelbarState").SetPage(pass.IsReached(level) ? 1 : 0);
  column.Child<ui::Text>("text_level").SetText(level.id);

  // The way here from the level before.
  const int missing = std::clamp(level.point - pass.Point(), 0, PermitManager::kPointsPerLevel);
  ui::ProgressBar& bar = column.Child<ui::ProgressBar>("bar_level");
  // Level 0 has no level before it and therefore no way to show.
  bar.SetVisible(number > 0);
  // Taking 100 points a level, a level at 300 with 260 gained misses 40 and shows 60. The clamp
  // leaves the bars of passed levels full and those more than a level away empty.
  bar.SetValue(static_cast<float>(PermitManager::kPointsPerLevel - missing));

  // A column may be drawn again for a level with fewer rewards, so all three buttons are hidden
  // first and each reward brings back its own.
  for (const char* const button : {kFreeButton, kGoldButton, kSecondGoldButton}) column.Child(button).SetVisible(false);
  for (const PermitReward& reward : PermitManager::RewardsOf(level)) {
    ui::Panel& button = column.Child(ButtonOf(reward));
    button.SetVisible(true);
    RewardTile::Show(button.Child("tile"), reward.code);
    button.GetController("receiveState").SetPage(PageOf(reward));
    // The reward is captured by value, because the loop's reference does not outlive this call.
    button.SetClick([this, reward] { Claim(reward); });
  }
}

void GamePassPanel::Claim(const PermitReward& reward) {
  PlaySound(UISound::Click);
  // The state is asked anew at the tap, since it may have changed after the button was drawn.
  switch (PageOf(reward)) {
    case kRewardClaimed: break;
    case kRewardUnreached: ShowTip(Format(TranslateText("battlepass_levelhint"), reward.level->id)); break;
    case kRewardClaimable:
      // The pass takes note of the claim before the goods are added, and Refresh comes last so
      // that it draws the state after both.
      PermitManager::Instance().RewardCollect(reward);
      ItemManager::Instance().AddAllReward(reward.code, Popup::Yes);
      Refresh();
  }
}

void GamePassPanel::ClaimAll() {
  PlaySound(UISound::Click);
  PermitManager& pass = PermitManager::Instance();
  // The same condition greys the button in Refresh; a tap that still arrives gets a tip instead of
  // a claim.
  if (!pass.IsHaveCanGet()) return ShowTip(TranslateText("No reward can receive"));
  pass.CollectAllReward();
  Refresh();
}
