/*
 * Declares the racing mode as a set of overrides without data members; the chosen track is kept in
 * GameController.
 */
#pragma once

#include "game/core/GameMode.h"

// Races: the tracks, and the endless road.
class RacingMode : public GameMode {
 public:
  RacingMode();

  bool Choose(std::string_view rowId) const override;
  MissionContent Content() const override;
  Title MissionTitle() const override;
  int AnalyticsCode() const override;
  std::string CutScene(CGType type) const override;
  ItemType Fare() const override;
};
