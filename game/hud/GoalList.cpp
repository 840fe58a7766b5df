/*
 * Fills the goal panel in two steps: `Show` writes the title and the number of task lines, then
 * calls `ShowStates` for their progress and outcome. `ShowStates` can be called again by itself to
 * bring the lines up to date. Both go through `MainMission`, so extra tasks appear for main
 * missions alone, though the title needs just a campaign level.
 */
#include "game/hud/GoalList.h"

#include <array>

#include "engine/ui/Ui.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/data/rows/LevelEntity.h"
#include "game/mission/ExtraTaskJudgeCtrl.h"
#include "game/mission/ExtraTaskMgr.h"
#include "game/mission/MainController.h"
#include "game/ui/FairyUIBase.h"

namespace {

constexpr std::array<std::string_view, 2> kTaskLabels = {"lable_second", "lable_third"};

// Only these have extra tasks.
const MainController* MainMission() {
  return GameController::Instance().missionType == MissionType::Main ? MainController::Instance.Get() : nullptr;
}

}  // namespace

void GoalList::Show(ui::Panel& goals) {
  const LevelEntity* const level = CurrentMode().CampaignRow() ? GameController::Instance().CurLevelEntity : nullptr;
  goals.SetVisible(level != nullptr);
  goals.Child<ui::Text>("lable_main/text_maingoal")
      .SetText(level ? FairyUIBase::TranslateText(level->id + "_title") : "");

  const MainController* const mission = MainMission();
  // The skin has two task lines, so with three extra tasks the third gets none.
  const size_t count = mission ? std::min(mission->ExtraInfos.size(), kTaskLabels.size()) : 0;
  goals.GetController("taskNumber").SetPage(static_cast<int>(count));
  ShowStates(goals);
}

void GoalList::ShowStates(ui::Panel& goals) {
  const MainController* const mission = MainMission();
  const ExtraTaskJudgeCtrl* const judge = mission ? mission->Object().Find<ExtraTaskJudgeCtrl>() : nullptr;
  const size_t count = judge ? std::min(judge->TaskPassList.size(), kTaskLabels.size()) : 0;
  for (size_t task = 0; task < count; ++task) {
    const ExtraTaskState state = judge->TaskPassList[task];
    auto& line = goals.Child<ui::Label>(kTaskLabels[task]);
    line.SetTitle(ExtraTaskMgr::GetProgressTrans(mission->ExtraInfos[task]));
    ui::Controller& shown = line.GetController("state");
    // The progress text is written at every call, but the transition plays just when the state
    // differs from the page shown, or it would restart each time.
    if (shown.Page() == static_cast<int>(state)) continue;
    shown.SetPage(static_cast<int>(state));
    line.GetTransition(state == ExtraTaskState::任务胜利 ? "completeShow" : "failShow").Play();
  }
}
