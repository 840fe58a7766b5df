#include "game/modes/tower/TowerMode.h"

#include "game/core/GameController.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/TowerDefenseEntity.h"
#include "game/progression/campaign/LevelCode.h"

TowerMode::TowerMode() : GameMode({.droppedPropsVanish = true}) {}

bool TowerMode::Choose(std::string_view rowId) const {
  const TowerDefenseEntity* const row = ConfigManager::Instance().GetTowerDefenseEntity(rowId);
  if (row) GameController::Instance().SetCurTowerEntity(row);
  return row != nullptr;
}

MissionContent TowerMode::Content() const {
  return ContentOf(GameController::Instance().CurTowerEntity(), "tower null!");
}

GameMode::Title TowerMode::MissionTitle() const { return {"chrisevent_title", "chrisevent_desc"}; }

int TowerMode::AnalyticsCode() const { return LevelCode::kTower; }
