#pragma once

#include <optional>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"

// What a region of the agent mode expects of the player, in the figures that the armour screen shows.
struct AgentHard {
  int level = 0;  // the region
  int HpNeed = 0;
  int AttackNeed = 0;

  DESCRIBE(AgentHard, (), level, HpNeed, AttackNeed)
};

// The saved record of `ActivityManager`. Nothing counts in it.
struct ActivityDatas {
  int Times = 0;

  DESCRIBE(ActivityDatas, (), Times)
};

// Tells whether the player is fit for a region of the agent mode.
class ActivityManager : public TSingleton<ActivityManager>, public SaveAble<ActivityDatas> {
 public:
  std::vector<AgentHard> AgentHardList;

  ActivityDatas Save() const override { return record; }
  void Load(std::optional<ActivityDatas> stored) override;

  // Whether his hit points or his attack fall short of it.
  bool IsHardToAgent(int region) const;
  // Both 0 for a region without a row.
  void GetHPandAttack(int region, int& hp, int& attack) const;

 private:
  ActivityDatas record;

  DESCRIBE(ActivityManager, (Component), AgentHardList)
};
