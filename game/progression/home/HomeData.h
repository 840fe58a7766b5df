#pragma once

#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Describe.h"
#include "game/progression/home/HomeSkill.h"

struct HomeItemData {
  std::string id;  // the name of a HomeItemType
  int count = 0;

  DESCRIBE(HomeItemData, (), id, count)
};

struct HomeSkillData {
  std::string id;  // of its row
  HomeSkill skillName = HomeSkill::HpUp;
  bool unlock = false;
  int level = 0;

  DESCRIBE(HomeSkillData, (), id, skillName, unlock, level)
};

// Today's purchases of one limited row of the black market.
struct BlackMarkData {
  std::string id;
  int purchaseTime = 0;

  DESCRIBE(BlackMarkData, (), id, purchaseTime)
};

// One of the day's errands. No two of them have the same id.
struct EntrustTaskData {
  std::string id;
  bool onTask = false;      // it was started
  bool isComplete = false;  // its rewards were claimed
  DateTime startTime;       // when it was drawn
  DateTime EndTime;         // universal; earlier versions stored it as local
  std::string weaponId;

  bool IsAvailable() const { return !onTask; }
  // Also once its time is up, until it is claimed.
  bool IsRunning() const { return onTask && !isComplete; }

  DESCRIBE(EntrustTaskData, (), id, onTask, isComplete, startTime, EndTime, weaponId)
};

// The saved record of `HomeManager`.
struct HomeData {
  int homeLevel = 0;
  int workBenchLevel = 0;
  std::vector<HomeItemData> dataList;
  std::vector<HomeSkillData> skillDataList;
  DateTime BlackMartSignTime;   // when the market's day began
  DateTime EntrustRefreshTime;  // when that of the errands did
  int blackMartLevel = 0;
  std::vector<BlackMarkData> blackMarkDatas;
  bool refreshShop = false;  // today's paid refresh is used
  int entrustLevel = 1;
  int unlockEntrustCount = 0;  // desks bought
  int dayRefershNum = 0;       // errands exchanged today
  std::vector<EntrustTaskData> entrustTaskDatas;

  DESCRIBE(HomeData, (), homeLevel, workBenchLevel, dataList, skillDataList, BlackMartSignTime, EntrustRefreshTime,
           blackMartLevel, blackMarkDatas, refreshShop, entrustLevel, unlockEntrustCount, dayRefershNum,
           entrustTaskDatas)
};
