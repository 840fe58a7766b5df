/*
 * Supplies the rules of a match between snipers and its content. Choose sets the current PvpEntity
 * in GameController, and Content and AnalyticsCode read it from there, so the choice has to come
 * first.
 */
#include "game/modes/pvp/PvpGameMode.h"

#include "game/core/GameController.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/PvpEntity.h"
#include "game/progression/campaign/MissionsManager.h"

// C++ wants these names in the order in which the fields are declared; a field left out keeps its
// default.
PvpGameMode::PvpGameMode()
    : GameMode({
          .armourCounts = true,
          .showsDamageNumbers = true,
          .peopleFireOnlyInPlay = true,
          .peopleTracerSeconds = 0.06f,
          .outlinesTargets = true,
          .outlinesOnlySeen = true,
          .turnsFreely = true,
          .showsGunBeforePlay = true,
          .arms = "Prefabs/Player/PlayerArm_Blue",
          .killCamFilmsAnybody = true,
          .killCamEndsMission = false,
          .hasGps = false,
          .showsHitPoints = true,
          .mayPause = false,
          .mayRestart = false,
      }) {}

bool PvpGameMode::Choose(std::string_view rowId) const {
  const PvpEntity* const row = ConfigManager::Instance().lstPvpEntity.First(rowId);
  // An unknown id leaves the earlier row in place.
  if (row) GameController::Instance().SetCurPvpEntity(row);
  return row != nullptr;
}

MissionContent PvpGameMode::Content() const {
  MissionContent content = ContentOf(GameController::Instance().CurPvpEntity(), "pvp null!");
  // Set after ContentOf has filled in the rest, so this value wins.
  content.loadsWithScene = true;
  return content;
}

int PvpGameMode::AnalyticsCode() const { return MissionsManager::GetLevel(GameController::Instance().CurPvpEntity()); }
