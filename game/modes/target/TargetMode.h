#pragma once

#include "game/core/GameMode.h"

// Target practice: boards on a range, against the clock.
class TargetMode : public GameMode {
 public:
  TargetMode();

  bool Choose(std::string_view rowId) const override;
  MissionContent Content() const override;
  Title MissionTitle() const override;
  int AnalyticsCode() const override;
};
