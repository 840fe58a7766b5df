/*
 * Holds the task side of GamePassPanel: it draws a row, collects a finished task, and leads the
 * player to where an open one can be done. GoTo chooses by task type. Its helpers hide the pass,
 * leave a note in FairyUIManager about what is wanted, and then open the next window, while a
 * video is watched without leaving the pass.
 */
#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/activities/pass/GamePassPanel.h"
#include "game/progression/ActivityType.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/sdk/AdPosition.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/GamePassPanel.h"
#include "game/ui/panels/GunModePanel.h"
#include "game/ui/panels/GunPanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/PVPMainPanel.h"

namespace {

// The login is counted before anyone can look.
bool LeadsSomewhere(TaskType task) { return task != TaskType::每日登录; }

void LeavePassForMap(SelectType tab) {
  FairyUIManager& windows = FairyUIManager::Instance();
  windows.HidePanelNew(PanelName::GamePassPanel);
  // Set before the map is shown, so that the wanted tab is already known when the panel opens.
  windows.uiType = tab;
  windows.ShowPanelNew(PanelName::MapPanel);
}

void LeavePassForArsenal() {
  QZSDKManager::Instance().ClickLog(PageType::GamePass, ButtonType::Arsenal);
  FairyUIManager& windows = FairyUIManager::Instance();
  windows.HidePanelNew(PanelName::GamePassPanel);
  windows.tiaoZhuanType = TiaoZhuanType::None;  // its way back leads home
  windows.ShowPanelNew(PanelName::GunModePanel);
  windows.ShowPanelNew(PanelName::GunPanel);
}

void LeavePassForRange() {
  FairyUIManager& windows = FairyUIManager::Instance();
  windows.HidePanelNew(PanelName::GamePassPanel);
  // The activity has to be named before ShowActivityPanel is called, which is not told it by
  // argument.
  windows.curActivityType = static_cast<int>(ActivityType::ShootRange);
  windows.ShowActivityPanel(true);
}

void LeavePassForDuels() {
  FairyUIManager& windows = FairyUIManager::Instance();
  windows.HidePanelNew(PanelName::GamePassPanel);
  // Records the pass as the panel from which the duels were entered.
  windows.LastPvpPanel = PanelName::GamePassPanel;
  windows.ShowPanelNew(PanelName::PVPMainPanel);
}

}  // namespace

void GamePassPanel::ShowTask(int index, ui::Panel& row) {
  const PassTask& task = tasks[index];
  row.GetController("taskState").SetPage(static_cast<int>(task.GetState()));
  // A task with a tier counts as weekly; one without is daily.
  row.GetController("weekly").SetPage(task.tier ? 1 : 0);
  row.Child<ui::Loader>("icon").SetUrl(task.iconUrl);
  row.Child<ui::Text>("text_taskdesc").SetText(Format(TranslateText(task.desc), NumConversion(task.target)));
  // Progress beyond the target is cut off: 7 of 5 reads 5/5, and the bar below is capped in the
  // same way.
  row.Child<ui::Text>("text_tasknumber").SetText(Format("{0}/{1}", std::min(task.times, task.target), task.target));
  row.Child<ui::Text>("text_pointnumber").SetText(ToText(task.point));

  ui::ProgressBar& bar = row.Child<ui::ProgressBar>("bar_tasklevel");
  // Targets differ between tasks, so the maximum is set anew whenever a row is drawn.
  bar.SetMax(static_cast<float>(task.target));
  bar.SetValue(static_cast<float>(std::min(task.times, task.target)));

  ui::Panel& go = row.Child("btn_go");
  go.GetController("GorA").SetPage(task.type == TaskType::看广告 ? 1 : 0);
  go.SetEnabled(LeadsSomewhere(task.type));
  go.SetClick([this, type = task.type] { GoTo(type); });
  // The task is captured by value because Refresh replaces `tasks`, which would leave a reference
  // dangling.
  row.Child("btn_recevie").SetClick([this, task, &row] { Collect(task, row); });
}

void GamePassPanel::Collect(const PassTask& task, ui::Panel& row) {
  PlaySound(UISound::Click);
  task.Collect();
  // The row shows its new state at once, while the full Refresh waits until the "finish"
  // transition has played.
  row.GetController("taskState").SetPage(static_cast<int>(PassTask::State::Collected));
  // The week's tasks stand further down, and the next tier is collected where the last one was.
  row.GetTransition("finish").Play([this, isDaily = !task.tier] {
    Refresh();
    // `isDaily` was copied before the transition, because Refresh has by now replaced the tasks
    // and set new click handlers on the rows.
    if (isDaily) GetChild<ui::List>("list_task").ScrollToStart(ui::Animate::Yes);
  });
}

void GamePassPanel::GoTo(TaskType task) {
  PlaySound(UISound::Click);
  switch (task) {
    case TaskType::看广告: return WatchVideo();
    case TaskType::花费钞票: return LeavePassForArsenal();
    case TaskType::打靶: return LeavePassForRange();
    case TaskType::Pvp: return LeavePassForDuels();
    case TaskType::刷钱关:
      // While the specials are closed, the player stays on the pass and gets a tip.
      if (CampaignRoute::AreSpecialsOpen()) {
        return LeavePassForMap(SelectType::Special);
      }
      return ShowTip(TranslateText("choose_support"));
    // Every type without a place of its own leads to the main map. The daily login would too, but
    // its button is disabled in ShowTask.
    default: return LeavePassForMap(SelectType::Main);
  }
}

void GamePassPanel::WatchVideo() {
  QZSDKManager::Instance().ClickLog(PageType::GamePass, ButtonType::PassAd);
  QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kGamePassTask, [self = Ref<GamePassPanel>(this)] {
    // The panel may have been closed during the video, and then there is nothing to redraw.
    if (!self) return;
    self->Refresh();
    self->GetChild<ui::List>("list_reward").ScrollToStart();
  });
}
