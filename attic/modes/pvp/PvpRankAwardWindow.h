#pragma once

#include <vector>

#include "game/ui/FairyUIBase.h"

struct PvpRankEntity;

enum class PvpRankRewardType { UpdradeReward, SeasonReward };

// Every tier, the highest first, with what the table promises for reaching it or for a season in it. Nobody pays those.
class PvpRankAwardWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void ShowKind(PvpRankRewardType kind);
  void ShowTier(ui::Panel& row, const PvpRankEntity& tier) const;

  std::vector<const PvpRankEntity*> tiers;
  PvpRankRewardType pvpRankRewardType = PvpRankRewardType::SeasonReward;
};
