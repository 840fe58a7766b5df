#pragma once

#include <span>

#include "game/progression/modes/AgentRewardEntity.h"
#include "game/ui/FairyUIBase.h"

// What the windows of the skin `run_result` share: the score, the statistics, the rewards so far, and the bag.
class RunResultWindow : public FairyUIBase {
 public:
  void OnInit() override;

 protected:
  void ShowRun(bool isWin) const;
  void ShowScoreAndRewards(int score, std::span<const AgentRewardEntity> rewards) const;
};
