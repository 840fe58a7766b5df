/*
 * Supplies the rules and the content of a campaign mission from the mission and level rows that
 * GameController holds as current. Choose puts the mission row there and the other methods read it
 * back, so the choice has to come first. The object itself keeps just its type, which decides the
 * rules, the films and the price of a restart.
 */
#include "game/modes/campaign/CampaignMode.h"

#include "game/core/GameController.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/menus/MissionStart.h"
#include "game/mission/MainController.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/campaign/LevelCode.h"
#include "game/progression/campaign/MissionsManager.h"

// In this list type means the parameter, since the member is set after the base. Of the rules
// named here, a photo mission gets levelsTimeHits and verdictEndsOutlines; a special one adds
// shotsFrighten, blastsHurt and ammoCardCounts.
CampaignMode::CampaignMode(MissionType type)
    : GameMode({
          .shotsFrighten = IsMainOrSpecial(type),
          .blastsHurt = IsMainOrSpecial(type),
          .ammoCardCounts = type == MissionType::Special,
          .bossHasBar = type == MissionType::Main,
          .hitShowsBar = type == MissionType::Main,
          .levelsTimeHits = true,
          .outlinesTargets = type == MissionType::Main,
          .verdictEndsOutlines = true,
      }),
      type(type) {}

bool CampaignMode::Choose(std::string_view rowId) const {
  const MissionEntity* const row = ConfigManager::Instance().GetMissionEntity(rowId);
  // An unknown id leaves the earlier choice in place.
  if (row) GameController::Instance().SetCurMissionEntity(row);
  return row != nullptr;
}

MissionContent CampaignMode::Content() const {
  const MissionEntity* const row = CampaignRow();
  const LevelEntity* const level = GameController::Instance().CurLevelEntity;
  // Keeps the row that was current when Content was called. It returns false if the prefab holds
  // no MainController to take the row.
  const auto handOverRow = [row](SceneObject& root) {
    MainController* const controller = root.Find<MainController>();
    if (controller) controller->Init(row);
    return controller != nullptr;
  };
  return {.scene = level ? level->scene : "",
          .prefab = row ? row->level : "",
          .missingMessage = "MissionPrefab null!",
          .loadsWithScene = IsMainOrSpecial(type),
          .setUp = handOverRow};
}

int CampaignMode::AnalyticsCode() const {
  return type == MissionType::Photo ? LevelCode::kPhoto : MissionsManager::GetLevel(CampaignRow());
}

std::string CampaignMode::CutScene(CGType moment) const {
  if (type != MissionType::Main) return {};
  // This film stands in the mission's row, so it is looked up before the level, which may be null.
  if (moment == CGType::ChapterTransition) return CampaignRow() ? CampaignRow()->cg : "";

  const LevelEntity* const level = GameController::Instance().CurLevelEntity;
  if (!level) return {};
  if (moment == CGType::MissionEnd) return level->cgEnd;
  // The level's own film comes first. The film of the player's role steps in when there is none
  // and roleShow is set.
  if (level->cgStart.empty() && level->roleShow) {
    return PlayerRoleMgr::GetRoleCGId(PlayerRoleMgr::Instance().curPlayerId, level->scene);
  }
  return level->cgStart;
}

int CampaignMode::RestartPrice() const {
  return IsMainOrSpecial(type) && CampaignRow() ? MissionStart::StaminaCost(*CampaignRow()) : 0;
}

const MissionEntity* CampaignMode::CampaignRow() const { return GameController::Instance().CurMissionEntity(); }
