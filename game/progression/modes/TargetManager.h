#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/modes/PlaysLeft.h"

struct TargetEntity;

// The saved record of `TargetManager`: today's wins, by the allowance that each has used.
struct TargetSaveData {
  int targetCount = 0;        // of `QZSDKManager::targetFreeTime`
  int targetCount_Extra = 0;  // of one more, also free
  int targetCount_AD = 0;     // of one for a video
  DateTime firstLoginTimeForDay;

  DESCRIBE(TargetSaveData, (), targetCount, targetCount_Extra, targetCount_AD, firstLoginTimeForDay)
};

// Target practice: which range is played, and how often it may still be won today.
class TargetManager : public TSingleton<TargetManager>, public SaveAble<TargetSaveData> {
 public:
  void OnCreate() override;
  TargetSaveData Save() const override { return record; }
  void Load(std::optional<TargetSaveData> stored) override;

  PlaysLeft Left() const;
  // For a run that is won. One that is lost or given up counts no play.
  void CountPlay();

  // Those of all open chapters take turns, from day to day and from win to win. Null only without any.
  const TargetEntity* CurrentRange() const;
  // The most seconds that were ever left on a range as it was won; 0 before that.
  static int BestTime(std::string_view rangeId);
  // Says whether it is the best so far.
  static bool RegisterTime(std::string_view rangeId, int seconds);
  // The scenes of all ranges, each once.
  static std::vector<std::string> GetScenesName();

 private:
  void GotServerTimeCallback();
  void BeginDay();

  TargetSaveData record;
};
