/*
 * Turns an optional task into the line that the player reads. `TallyOf` reduces the six kinds of
 * record to one shape, the text's id with the number wanted and the number done, and both text
 * functions build on that. `ListOfLevel` reads the tasks straight from a level's file, without
 * building the level, and gives them the same text.
 */
#include "game/mission/ExtraTaskMgr.h"

#include <algorithm>
#include <optional>

#include "engine/storage/RecordReader.h"
#include "game/mission/ExtraTaskInfo.h"
#include "game/npc/NpcController.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

struct Tally {
  const ExtraTaskBase* task = nullptr;
  int wanted = 0;
  std::optional<int> done = std::nullopt;  // none where something is to be avoided
};

// One who has been taken off the stage counts as dead.
std::optional<int> CountKilled(const NpcExtraTask& task) {
  if (task.taskType == NpcExtraTaskType::保护) return std::nullopt;
  return static_cast<int>(std::ranges::count_if(task.npcs, [](const auto& npc) { return !npc || !npc->IsAlive(); }));
}

Tally TallyOf(const ExtraTaskInfo& task) {
  // The tally points into `task`, so it must not outlive it. If several records were set, the
  // first in this order would count.
  const Tally tallies[] = {
      {&task.propKillTasks, task.propKillTasks.hitNum, task.propKillTasks.nownum},
      {&task.propTriggerTasks, task.propTriggerTasks.triggerNum, task.propTriggerTasks.nownum},
      {&task.npcTasks, task.npcTasks.tarGetNum, CountKilled(task.npcTasks)},
      {&task.npcHitPosTasks, task.npcHitPosTasks.num, task.npcHitPosTasks.nownum},
      {&task.npcTriggerTask, static_cast<int>(task.npcTriggerTask.npcs.size())},
      {&task.bulletExtraTask, task.bulletExtraTask.targetBullet},
  };
  const auto found = std::ranges::find_if(tallies, [](const Tally& tally) { return tally.task->thisTask; });
  // With no record set the tally's `task` is null, which callers must test before they use it.
  return found == std::end(tallies) ? Tally() : *found;
}

}  // namespace

std::string ExtraTaskMgr::GetDataTrans(const ExtraTaskInfo& task) {
  const Tally tally = TallyOf(task);
  if (!tally.task) return "";
  // Only the text about bullets has a form of its own for the number one.
  const bool isSingle = tally.wanted == 1 && tally.task->trans == "extra_bullets";
  return Format(FairyUIManager::GetLanguageStr(isSingle ? "extra_bullet" : tally.task->trans), tally.wanted);
}

std::string ExtraTaskMgr::GetProgressTrans(const ExtraTaskInfo& task) {
  const Tally tally = TallyOf(task);
  // Without a count of what is done, or with just one thing to do, a fraction would tell nothing,
  // so the plain text is used.
  if (!tally.done || tally.wanted < 2) return GetDataTrans(task);
  // More may be done than was wanted: 4 of 3 is shown as "3/3".
  const std::string count = Format("{0}/{1}", std::min(*tally.done, tally.wanted), tally.wanted);
  return Format(FairyUIManager::GetLanguageStr(tally.task->trans), count);
}

std::vector<std::string> ExtraTaskMgr::ListOfLevel(std::string_view level) {
  const std::unique_ptr<XmlFile> file =
      XmlFile::Open(Format("templates/{0}{1}.xml", MissionsManager::kLevelFolder, level));
  if (!file) return {};
  // Nobody whom a task names is there yet; their number is enough.
  const auto leaveEmpty = [](std::string_view, const ReferenceType&, void*) { return true; };
  std::vector<std::string> texts;
  for (const XmlElement& component : file->Root().Children()) {
    // Only fields of the root's direct children are looked at; a task nested deeper is not listed.
    for (const XmlElement& field : component.Children()) {
      if (field.Name() != "ExtraTaskInfo") continue;
      ExtraTaskInfo task;
      RecordReader(leaveEmpty).Read(field, TypeOf<ExtraTaskInfo>(), &task);
      texts.push_back(GetDataTrans(task));
    }
  }
  return texts;
}
