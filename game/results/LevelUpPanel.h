#pragma once

#include "game/progression/GetRewardItem.h"
#include "game/ui/FairyUIBase.h"

// Celebrates a new level and pays its reward, at some levels twice over for a video; either claim fills the stamina.
// A claim is the only way out. Without a record it shows the player's present level.
class LevelUpPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  GetRewardItem RewardOf(int row) const;
  void RenderReward(int index, ui::Panel& row);
  void Claim(int row);
  void Grant(int row);

  GetRewardItem reward;
  bool isClaimed = false;
};
