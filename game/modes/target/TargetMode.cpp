/*
 * Keeps the chosen row in GameController and not in the mode itself: `Choose` looks it up and
 * stores it there, and the other getters read it back. Their answers therefore follow whatever row
 * is current, and without one the title is empty.
 */
#include "game/modes/target/TargetMode.h"

#include "game/core/GameController.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/TargetEntity.h"
#include "game/progression/campaign/MissionsManager.h"

TargetMode::TargetMode() : GameMode({.ammoCardCounts = true, .hasGps = false}) {}

bool TargetMode::Choose(std::string_view rowId) const {
  const TargetEntity* const row = ConfigManager::Instance().GetTargetEntity(rowId);
  // An unknown id leaves the earlier choice in place.
  if (row) GameController::Instance().SetCurTargetEntity(row);
  return row != nullptr;
}

MissionContent TargetMode::Content() const {
  return ContentOf(GameController::Instance().CurTargetEntity(), "target null!");
}

GameMode::Title TargetMode::MissionTitle() const {
  const TargetEntity* const range = GameController::Instance().CurTargetEntity();
  return range ? Title{range->title, range->desc} : Title();
}

int TargetMode::AnalyticsCode() const {
  return MissionsManager::GetLevel(GameController::Instance().CurTargetEntity());
}
