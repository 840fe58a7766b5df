/*
 * Draws two lists from HomeManager: errands on offer, and desks that are running, free or for
 * sale. Refresh first stores both sets of task pointers and then sets the row counts, since the
 * renderers index into those vectors. Taps lead to other windows, or collect a finished errand
 * directly. Notifications about task data or the office's level bring the panel back through
 * Refresh while it is shown.
 */
#include "game/homebase/entrust/EntrustPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/notifications/EntrustLevelAction.h"
#include "game/core/notifications/EntrustTaskDataAction.h"
#include "game/homebase/HomeRecords.h"
#include "game/homebase/entrust/ErrandPieces.h"
#include "game/progression/home/HomeManager.h"
#include "game/ui/panels/EntrustDescWindow.h"
#include "game/ui/panels/HousePanel.h"
#include "game/ui/panels/RefreshWindow.h"
#include "game/ui/panels/TaskGunWindow.h"
#include "game/ui/panels/UnlockPositionWindow.h"
#include "game/ui/pieces/Countdown.h"

namespace {

// The pages of a row's "refre".
enum RowPage { kOffered, kRunning, kDeskForSale, kDeskFree };

void OpenErrand(const EntrustTask& task) {
  FairyUIBase::ShowPanel(PanelName::TaskGunWindow, std::make_shared<TaskGunWindowItem>(task));
}

// Fills what offered and running cards have in common; the callers add the time, which differs
// between them.
void ShowErrand(ui::Panel& card, const EntrustTask& task) {
  card.GetController("grade").SetPage(task.taskLevel);
  card.Child<ui::Text>("text_name").SetTextId(task.taskTitle);
  ErrandPieces::ShowRewards(card.Child<ui::List>("list_reward"), task);
}

}  // namespace

void EntrustPanel::OnInit() {
  OnTap(GetChild("btn_back"), UISound::Click, [this] { GoTo(PanelName::HousePanel); });
  OnTap(GetChild("com_upgrade/btn_upgrade"), UISound::Click, [] { ShowPanel(PanelName::EntrustDescWindow); });
  GetChild<ui::List>("com_alltask/list_task").SetRenderer(this, &EntrustPanel::RenderOffer);
  GetChild<ui::List>("com_alltask/list_tasktiming").SetRenderer(this, &EntrustPanel::RenderDesk);
}

void EntrustPanel::OnAddEvent() {
  EngineNotifications::EntrustTaskDataAction.Add(this, [this] { RefreshIfShown(); });
  // The level matters here as well, because Refresh shows its text, its description and the
  // upgrade button.
  EngineNotifications::EntrustLevelAction.Add(this, [this] { RefreshIfShown(); });
}

void EntrustPanel::Refresh() {
  const HomeManager& home = HomeManager::Instance();
  GetChild<ui::Text>("com_upgrade/text_level").SetText(LevelText(home.entrustLevel()));
  GetChild<ui::Text>("com_upgrade/text_desc").SetText(home.GetCurLevelDesc());
  GetChild("com_upgrade/btn_upgrade").SetVisible(!home.EntrustLevelIsMaxLevel());
  GetChild("com_upgrade/btn_upgrade/dot").SetVisible(home.CanUpgrade());
  ShowBlackCoins(GetChild("com_bmcoin"));

  taskList = home.GetEntrustTask();
  onTaskList = home.GetEntrustOnTask();
  GetChild<ui::List>("com_alltask/list_task").SetCount(std::ssize(taskList));
  // The count covers desks without an errand too, so it can exceed onTaskList, and RenderDesk must
  // check the index before using it.
  GetChild<ui::List>("com_alltask/list_tasktiming").SetCount(home.NowHaveTaskNum());
  GetChild<ui::Text>("com_alltask/text_none").SetVisible(taskList.empty());
}

void EntrustPanel::RenderOffer(int index, ui::Panel& row) {
  const EntrustTask& task = *taskList[index];
  row.GetController("refre").SetPage(kOffered);
  ui::Panel& card = row.Child("btn_task");
  ShowErrand(card, task);
  card.Child<ui::Text>("text_time").SetText(ErrandPieces::DurationOf(task));
  // The reference is to the task itself and not to the slot in taskList, so replacing the vector
  // in a later Refresh doesn't leave it dangling.
  OnTap(card, UISound::Click, [&task] { OpenErrand(task); });
  OnTap(row.Child("btn_refresh"), UISound::Click,
        [&task] { ShowPanel(PanelName::RefreshWindow, std::make_shared<RefreshWindowItem>(task)); });
}

// Running errands fill the first rows, then come free desks, then those for sale. With two errands
// running, CanUseTaskNum at 3 and NowHaveTaskNum at 4, rows 0 and 1 are running, row 2 is free and
// row 3 is for sale.
void EntrustPanel::RenderDesk(int index, ui::Panel& row) {
  ui::Controller& page = row.GetController("refre");
  if (index < std::ssize(onTaskList)) {
    page.SetPage(kRunning);
    return ShowRunning(*onTaskList[index], row.Child("btn_task"));
  }
  page.SetPage(index < HomeManager::Instance().CanUseTaskNum() ? kDeskFree : kDeskForSale);
  // The row may have shown a running errand before, and its countdown would otherwise go on
  // writing into the text.
  Countdown::Stop(row.Child<ui::Text>("btn_task/text_time"));
  OnTap(row.Child("btn_unlock"), UISound::Click, [] { ShowPanel(PanelName::UnlockPositionWindow); });
}

void EntrustPanel::ShowRunning(const EntrustTask& task, ui::Panel& card) {
  // Copied, so that the tap handler can keep it by value. The result is dereferenced unchecked: a
  // task in onTaskList must have an entry in HomeManager.
  const EntrustTaskData entry = *HomeManager::Instance().GetDataByTaskId(task.id);
  ShowErrand(card, task);
  card.GetController("get").SetPage(HomeManager::TaskIsComplete(entry) ? 1 : 0);
  // When the time runs out, the callback turns the card to its finished page by itself, without a
  // redraw of the list.
  Countdown::Show(card.Child<ui::Text>("text_time"), {.end = entry.EndTime,
                                                      .sentence = TranslateText("剩余时间:") + "{0}",
                                                      .ended = [&card] { card.GetController("get").SetPage(1); }});
  OnTap(card, UISound::Click, [&task, entry] {
    // Completion is judged at the moment of the tap, so an errand that ended after the card was
    // drawn is collected instead of opened.
    if (HomeManager::TaskIsComplete(entry)) return HomeManager::Instance().TaskComplete(entry);
    OpenErrand(task);
  });
}
