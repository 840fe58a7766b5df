/*
 * Ties the mission to one row of the tower defence table. Choose finds the row and stores it in
 * GameController, and the content and title are read back from there, so this object keeps no
 * selection of its own.
 */
#include "game/modes/tower/TowerMode.h"

#include "game/core/GameController.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/TowerDefenseEntity.h"
#include "game/progression/campaign/LevelCode.h"

TowerMode::TowerMode() : GameMode({.headShotsGrow = true, .peopleBleed = false}) {}

bool TowerMode::Choose(std::string_view rowId) const {
  const TowerDefenseEntity* const row = ConfigManager::Instance().GetTowerDefenseEntity(rowId);
  // An unknown id leaves the earlier choice in place, and the caller learns of it from the result.
  if (row) GameController::Instance().SetCurTowerEntity(row);
  return row != nullptr;
}

MissionContent TowerMode::Content() const {
  return ContentOf(GameController::Instance().CurTowerEntity(), "tower null!");
}

GameMode::Title TowerMode::MissionTitle() const {
  const TowerDefenseEntity* const row = GameController::Instance().CurTowerEntity();
  return row ? Title{row->title, row->desc} : Title{"chrisevent_title", "chrisevent_desc"};
}

// No armour covers a thief's head.
float TowerMode::Buff(FightAdditionType type) const { return type == FightAdditionType::爆头伤害提升 ? 1e4f : 0; }

int TowerMode::AnalyticsCode() const { return LevelCode::kTower; }
