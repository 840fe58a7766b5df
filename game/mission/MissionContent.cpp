/*
 * Turns the mission chosen in GameController into a scene name and a template name, and later
 * clones that template under a parent. Current picks the row by mode and copies the names;
 * Instantiate works from that copy alone.
 */
#include "game/mission/MissionContent.h"

#include "game/core/DebugUtil.h"
#include "game/core/GameController.h"
#include "game/core/GameObjectUtil.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/PvpEntity.h"
#include "game/data/rows/RacingEntity.h"
#include "game/data/rows/TargetEntity.h"
#include "game/data/rows/TowerDefenseEntity.h"
#include "game/mission/MainController.h"
#include "game/progression/campaign/MissionsManager.h"

namespace {

// For modes whose single row names both scene and template. A null row gives empty names, which
// Instantiate later reports with the mode's own message.
template <class Row>
MissionContent OfMode(MissionType type, const Row* row, const char* missingMessage) {
  return {type, row ? row->scene : "", row ? row->prefab : "", missingMessage};
}

}  // namespace

MissionContent MissionContent::Current() {
  const GameController& game = GameController::Instance();
  const MissionType type = game.missionType;
  switch (type) {
    case MissionType::Main:
    case MissionType::Special:
    case MissionType::Photo: {
      const MissionEntity* const row = game.CurMissionEntity();
      const LevelEntity* const level = game.CurLevelEntity;
      // Scene and template come from different rows here, so one can be empty without the other.
      // Only this case sets `mission`, which makes Instantiate demand a MainController.
      return {type, level ? level->scene : "", row ? row->level : "", "MissionPrefab null!", row};
    }
    case MissionType::Pvp: return OfMode(type, game.CurPvpEntity(), "pvp null!");
    case MissionType::Target: return OfMode(type, game.CurTargetEntity(), "target null!");
    case MissionType::Tower: return OfMode(type, game.CurTowerEntity(), "tower null!");
    case MissionType::Racing: return OfMode(type, game.CurRacingEntity(), "racing null!");
    default: return {type, "", "", "agent spawn null!"};
  }
}

bool MissionContent::Instantiate(SceneObject* parent) const {
  const SceneObject* const original = prefab.empty() ? nullptr : MissionsManager::GetLevelPrefabByName(prefab);
  // Checked on the template, before cloning, so a failure leaves nothing half built under the
  // parent.
  if (!original || (mission && !original->Find<MainController>())) {
    DebugUtil::LogError("{0}", missingMessage);
    return false;
  }
  SceneObject& root = GameObjectUtil::Clone(*original, parent);
  if (mission) root.Find<MainController>()->Init(mission);
  return true;
}
