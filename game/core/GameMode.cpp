#include "game/core/GameMode.h"

#include <map>

#include "game/core/GameController.h"
#include "game/progression/campaign/LevelCode.h"

namespace {

// Nothing of one game outlasts it here: modes have no state, and each Game registers them all anew.
std::map<MissionType, std::unique_ptr<const GameMode>> registeredModes;

}  // namespace

void GameMode::Register(MissionType type, std::unique_ptr<const GameMode> mode) {
  registeredModes[type] = std::move(mode);
}

const GameMode& GameMode::Of(MissionType type) {
  static const GameMode kNothingPlayed({.mayRestart = false});
  const auto found = registeredModes.find(type);
  return found == registeredModes.end() ? kNothingPlayed : *found->second;
}

int GameMode::AnalyticsCode() const { return LevelCode::kNone; }

const GameMode& CurrentMode() { return GameMode::Of(GameController::Instance().missionType); }
