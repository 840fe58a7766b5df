#pragma once

#include "game/core/GameMode.h"

// Tower defence: the player keeps thieves from the parcels under the tree.
class TowerMode : public GameMode {
 public:
  TowerMode();

  bool Choose(std::string_view rowId) const override;
  MissionContent Content() const override;
  Title MissionTitle() const override;
  int AnalyticsCode() const override;
  float Buff(FightAdditionType type) const override;
};
