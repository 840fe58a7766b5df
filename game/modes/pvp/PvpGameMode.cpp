#include "game/modes/pvp/PvpGameMode.h"

#include "game/core/GameController.h"
#include "game/data/ConfigManager.h"
#include "game/progression/campaign/MissionsManager.h"

PvpGameMode::PvpGameMode()
    : GameMode({
          .armourCounts = true,
          .showsDamageNumbers = true,
          .peopleFireOnlyInPlay = true,
          .peopleTracerSeconds = 0.06f,
          .turnsFreely = true,
          .showsGunBeforePlay = true,
          .killCamFilmsAnybody = true,
          .killCamEndsMission = false,
          .hasGps = false,
          .showsHitPoints = true,
          .mayPause = false,
          .mayRestart = false,
      }) {}

bool PvpGameMode::Choose(std::string_view rowId) const {
  const PvpEntity* const row = ConfigManager::Instance().lstPvpEntity.First(rowId);
  if (row) GameController::Instance().SetCurPvpEntity(row);
  return row != nullptr;
}

MissionContent PvpGameMode::Content() const {
  return ContentOf(GameController::Instance().CurPvpEntity(), "pvp null!");
}

int PvpGameMode::AnalyticsCode() const { return MissionsManager::GetLevel(GameController::Instance().CurPvpEntity()); }
