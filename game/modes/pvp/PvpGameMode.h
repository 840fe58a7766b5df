#pragma once

#include "game/core/GameMode.h"

// Matches against other snipers, solo or in teams; `PvpMode` says which.
class PvpGameMode : public GameMode {
 public:
  PvpGameMode();

  bool Choose(std::string_view rowId) const override;
  MissionContent Content() const override;
  int AnalyticsCode() const override;
};
