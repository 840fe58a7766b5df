#include "game/mission/ExtraTaskMgr.h"

#include "game/mission/ExtraTaskInfo.h"
#include "game/ui/FairyUIManager.h"

std::string ExtraTaskMgr::GetDataTrans(const ExtraTaskInfo& task) {
  const std::pair<const ExtraTaskBase&, int> records[] = {
      {task.propKillTasks, task.propKillTasks.hitNum},
      {task.propTriggerTasks, task.propTriggerTasks.triggerNum},
      {task.npcTasks, task.npcTasks.tarGetNum},
      {task.npcHitPosTasks, task.npcHitPosTasks.num},
      {task.npcTriggerTask, static_cast<int>(task.npcTriggerTask.npcs.size())},
      {task.bulletExtraTask, task.bulletExtraTask.targetBullet},
  };
  for (const auto& [record, count] : records) {
    if (!record.thisTask) continue;
    if (count == 1 && record.trans == "extra_bullets") return FairyUIManager::GetLanguageStr("extra_bullet");
    return Format(FairyUIManager::GetLanguageStr(record.trans), count);
  }
  return "";
}
