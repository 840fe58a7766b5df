/*
 * Gathers the texts that describe the mission being played and writes them into windows. Current()
 * chooses the source by mission type: the level's translations for campaign missions, a table row
 * for ranges and races, fixed texts for tower defence. The Present methods then copy the result
 * into named children of the component they are given. The caption holds finished texts, so it
 * doesn't follow later changes in the mission; a new call of Current() is needed for that.
 */
#include "game/results/MissionCaption.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/core/GameController.h"
#include "game/data/ConfigManager.h"
#include "game/mission/ExtraTaskJudgeCtrl.h"
#include "game/mission/ExtraTaskMgr.h"
#include "game/mission/MainController.h"
#include "game/progression/campaign/MissionId.h"
#include "game/ui/FairyUIBase.h"

namespace {

constexpr int kDonePage = 0;
constexpr int kFailedPage = 1;

MissionCaption Named(std::string_view nameId, std::string_view descriptionId) {
  return {.name = FairyUIBase::TranslateText(nameId), .description = FairyUIBase::TranslateText(descriptionId)};
}

// Requires a levelEntity, which Current() checks before the call. The level's id is the stem of
// three text ids: name, description and title, the last of which becomes the goal.
MissionCaption OfCampaign(const MainController& mission) {
  const std::string& level = mission.levelEntity->id;
  MissionCaption caption = Named(level + "_name", level + "_desc");
  caption.goal = FairyUIBase::TranslateText(level + "_title");

  const MissionId id = MissionId::Parse(mission.GetMissionID());
  // Chapter 2, level 5 gives "2-5". Boss levels and other mission types keep an empty number,
  // which Present() hides.
  if (id.type == MissionType::Main && !id.IsBoss()) caption.stageNumber = Format("{0}-{1}", id.chapter, id.level);

  const Ref<ExtraTaskJudgeCtrl>& judge = mission.extraTaskJudgeCtrl;
  for (size_t i = 0; i < mission.ExtraInfos.size(); ++i) {
    // TaskPassList is read with the index of ExtraInfos, so both must list the tasks in the same
    // order and the first must be no shorter. Without a judge no task counts as won, and a task
    // still running doesn't either.
    const bool won = judge && judge->TaskPassList[i] == ExtraTaskState::任务胜利;
    caption.extraTasks.push_back({ExtraTaskMgr::GetDataTrans(mission.ExtraInfos[i]), won});
  }
  return caption;
}

void PresentLine(ui::Panel& line, const std::string& text, bool done) {
  line.Child<ui::Text>("text_goal").SetText(text);
  line.GetController("completeType").SetPage(done ? kDonePage : kFailedPage);
}

}  // namespace

// If the controller, its level or the table row is absent, or the type has no case here, the
// caption comes back empty, not null, so callers can present it without a check.
MissionCaption MissionCaption::Current() {
  const GameController& game = GameController::Instance();
  switch (game.missionType) {
    case MissionType::Main:
    case MissionType::Special:
    case MissionType::Photo:
      if (const Ref<MainController> mission = MainController::Instance; mission && mission->levelEntity) {
        return OfCampaign(*mission);
      }
      break;
    case MissionType::Target:
      if (const TargetEntity* const range = game.CurTargetEntity()) return Named(range->title, range->desc);
      break;
    case MissionType::Racing:
      if (const RacingEntity* const track = game.CurRacingEntity()) return Named(track->name, track->desc);
      break;
    case MissionType::Tower: return Named("chrisevent_title", "chrisevent_desc");
    default: break;
  }
  return {};
}

void MissionCaption::Present(ui::Panel& block) const {
  block.Child<ui::Text>("text_name").SetText(name);
  block.Child<ui::Text>("text_decs").SetText(description);
  ui::Text& number = block.Child<ui::Text>("text_stagenumber");
  number.SetText(stageNumber);
  number.SetVisible(!stageNumber.empty());
}

void MissionCaption::PresentDossier(ui::Panel& dossier) const {
  dossier.Child<ui::Text>("text_title").SetText(name);
  dossier.Child<ui::Text>("text_desc").SetText(description);
}

// Needs at least one name in `lineNames`, for front() and because size() - 1 would wrap around at
// zero. Tasks beyond the remaining names are dropped: three names leave room for two.
void MissionCaption::PresentOutcome(ui::Panel& panel, const std::vector<std::string>& lineNames,
                                    bool goalReached) const {
  // Only campaign captions get a goal, so in the other modes the first line shows the name.
  PresentLine(panel.Child(lineNames.front()), goal.empty() ? name : goal, goalReached);
  const size_t shown = std::min(extraTasks.size(), lineNames.size() - 1);
  panel.GetController("taskState").SetPage(static_cast<int>(shown));
  for (size_t i = 0; i < shown; ++i) PresentLine(panel.Child(lineNames[i + 1]), extraTasks[i].text, extraTasks[i].won);
}
