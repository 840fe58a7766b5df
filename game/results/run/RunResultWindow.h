#pragma once

#include <span>

#include "game/progression/modes/AgentRewardEntity.h"
#include "game/ui/FairyUIBase.h"

class RoleShow;

// What the windows of the skin `run_result` share: the lead, the score, the statistics, the rewards so far, and the
// bag.
class RunResultWindow : public FairyUIBase {
 public:
  void OnInit() override;

 protected:
  void ShowRun(bool isWin);
  // He is glad of it, or hangs his head.
  void ShowLead(bool isWin);
  void ShowScoreAndRewards(int score, std::span<const AgentRewardEntity> rewards) const;

 private:
  Ref<RoleShow> roleShow;
};
