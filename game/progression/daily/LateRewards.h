#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"

// The saved record of `LateRewards`.
struct LateRewardDatas {
  std::vector<std::string> codes;  // paid, and not shown yet

  DESCRIBE(LateRewardDatas, (), codes)
};

// What the player earned and had not collected when its day, week or season ended. It is paid then, and the home screen
// shows it once, on one page.
class LateRewards : public TSingleton<LateRewards>, public SaveAble<LateRewardDatas> {
 public:
  LateRewardDatas Save() const override { return record; }
  void Load(std::optional<LateRewardDatas> stored) override;

  void Pay(const std::vector<std::string>& codes);
  // Adds the points of tasks to the game pass. At its top they are worth nothing, and not shown.
  void PayPassPoints(int points);

  bool IsToBeShown() const { return !record.codes.empty(); }
  void Show();

 private:
  LateRewardDatas record;
};
