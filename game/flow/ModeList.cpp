/*
 * Fills the registry of modes for the mission types listed here. Main, Special and Photo share the
 * class CampaignMode, but each gets an object of its own that is told its type. The other types
 * have a class to themselves.
 */
#include "game/flow/ModeList.h"

#include "game/modes/agent/AgentMode.h"
#include "game/modes/campaign/CampaignMode.h"
#include "game/modes/pvp/PvpGameMode.h"
#include "game/modes/racing/RacingMode.h"
#include "game/modes/target/TargetMode.h"
#include "game/modes/tower/TowerMode.h"

void RegisterModes() {
  for (const MissionType type : {MissionType::Main, MissionType::Special, MissionType::Photo}) {
    GameMode::Register(type, std::make_unique<CampaignMode>(type));
  }
  GameMode::Register(MissionType::Pvp, std::make_unique<PvpGameMode>());
  GameMode::Register(MissionType::Agent, std::make_unique<AgentMode>());
  GameMode::Register(MissionType::Tower, std::make_unique<TowerMode>());
  GameMode::Register(MissionType::Target, std::make_unique<TargetMode>());
  GameMode::Register(MissionType::Racing, std::make_unique<RacingMode>());
}
