#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/campaign/SideTaskDatas.h"

struct SidetaskEntity;

// The side tasks that campaign missions unlock (the table Sidetask), and the state of each. While the table has no
// rows, no record is stored. A look-up that finds nothing gives null.
class SideTaskManager : public TSingleton<SideTaskManager>, public SaveAble<SideTaskDatas> {
 public:
  SideTaskDatas Save() const override;
  // States whose row has gone are kept.
  void Load(std::optional<SideTaskDatas> stored) override;

  // Those that the mission unlocks, in the table's order.
  static std::vector<const SidetaskEntity*> GetLevelDataByMissionid(std::string_view missionid);
  static bool GetNowchapterHaveSideTask(std::string_view missionid);
  static const SidetaskEntity* GetSideTaskEntityById(std::string_view id);
  // The one that has the id of that main mission.
  static const SidetaskEntity* GetSideTaskEntityBychapter(int chapter, int level);

  const SideTaskData* GetLevelData(std::string_view id) const { return taskDataPool.Find(id); }
  void SetDataShowAni(std::string_view id);

 private:
  OrderedMap<std::string, SideTaskData> taskDataPool;
};
