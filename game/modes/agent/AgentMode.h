#pragma once

#include "game/core/GameMode.h"

// Runs of short fights, in which the player collects cards. `AgentMgr` holds the run.
class AgentMode : public GameMode {
 public:
  AgentMode();

  // Starts a normal run of the row's region, at that row.
  bool Choose(std::string_view rowId) const override;
  void Leave() const override;
  MissionContent Content() const override;
  int AnalyticsCode() const override;
  float Buff(FightAdditionType type) const override;
};
