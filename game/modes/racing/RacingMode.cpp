/*
 * Fits races into the general flow of a game mode. Choose stores a config row in GameController,
 * and the content, title, cut scene and fare are read back from there, so a row has to be chosen
 * before they are asked for. Without one, the title and the cut scene are empty.
 */
#include "game/modes/racing/RacingMode.h"

#include "game/core/ConstsHelper.h"
#include "game/core/GameController.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/RacingEntity.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/progression/campaign/LevelCode.h"
#include "game/ui/panels/RacingGaragePanel.h"

RacingMode::RacingMode()
    : GameMode({.winnersStudio = "Prefabs/Racing/WinnersStudio", .wayBack = PanelName::RacingGaragePanel}) {}

bool RacingMode::Choose(std::string_view rowId) const {
  const RacingEntity* const row = ConfigManager::Instance().GetRacingEntity(rowId);
  // An unknown id leaves the earlier choice in place and returns false.
  if (row) GameController::Instance().SetCurRacingEntity(row);
  return row != nullptr;
}

MissionContent RacingMode::Content() const {
  const RacingEntity* const row = GameController::Instance().CurRacingEntity();
  MissionContent content = ContentOf(row, "racing null!");
  // Holds the row itself, so a later Choose does not change a mission already prepared. Without a
  // RacingCtrl under the root it reports failure.
  content.setUp = [row](SceneObject& root) {
    RacingCtrl* const race = root.Find<RacingCtrl>();
    if (race) race->Init(row);
    return race != nullptr;
  };
  return content;
}

GameMode::Title RacingMode::MissionTitle() const {
  const RacingEntity* const track = GameController::Instance().CurRacingEntity();
  return track ? Title{track->name, track->desc} : Title();
}

int RacingMode::AnalyticsCode() const { return LevelCode::kRacing; }

std::string RacingMode::CutScene(CGType type) const {
  const RacingEntity* const track = GameController::Instance().CurRacingEntity();
  return track && type == CGType::MissionStart ? track->cgStart : "";
}

ItemType RacingMode::Fare() const {
  const RacingEntity* const track = GameController::Instance().CurRacingEntity();
  // Only the endless road costs a ticket; no track at all counts as Power.
  return track && track->id == ConstsHelper::RACING_LEVEL_INFINITE ? ItemType::Ticket : ItemType::Power;
}
