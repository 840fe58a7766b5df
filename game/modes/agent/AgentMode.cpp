/*
 * Describes the agent mode to the rest of the game: its rules, the scene and prefab to load, its
 * analytics code and its card bonuses. It keeps no state of its own and reads the run from
 * `AgentMgr`, so a run has to be set up there before `Content` can name a scene. The spawn found
 * in the loaded prefab then receives that run and builds the levels.
 */
#include "game/modes/agent/AgentMode.h"

#include "engine/scene/SceneObject.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/AgentEntity.h"
#include "game/modes/agent/AgentSpawn.h"
#include "game/progression/campaign/LevelCode.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/ui/panels/ActivityLoadingPanel.h"

AgentMode::AgentMode()
    : GameMode({
          .shotsFrighten = true,
          .blastsHurt = true,
          .armourCounts = true,
          .headShotsGrow = true,
          .showsDamageNumbers = true,
          .keepsStatistics = true,
          .bossHasBar = true,
          .bossTakesAllWithHim = true,
          .droppedPropsVanish = true,
          .peopleHurtOnlyInPlay = true,
          .attackersAwaitTargets = true,
          .mutesOutsidePlay = true,
          .hasBag = true,
          .showsHitPoints = true,
          .hudOutlastsLoads = true,
          .loadingWindow = PanelName::ActivityLoadingPanel,
      }) {}

bool AgentMode::Choose(std::string_view rowId) const {
  const AgentEntity* const row = ConfigManager::Instance().GetAgentEntity(rowId);
  // An unknown row is refused before the run is touched.
  if (!row) return false;
  AgentMgr& agent = AgentMgr::Instance();
  // Starts afresh, then marks levels complete until the current one has the wanted point. For
  // point 3 after points 1 and 2, the first two are closed. If no level has the point, the loop
  // ends with no current level, hence the test after it.
  agent.InitAgentMission(AgentMgr::Mode::NORMAL, row->region);
  while (agent.CurLevel() && agent.CurLevel()->agentEntity->point != row->point) agent.CurLevel()->complete = true;
  // Puts in exactly the chosen row, as the level drawn for that point may hold another.
  if (agent.CurLevel()) agent.CurLevel()->agentEntity = row;
  return true;
}

void AgentMode::Leave() const { AgentMgr::Instance().InitDatas(); }

// A turn is played in the scene of its first room.
MissionContent AgentMode::Content() const {
  const std::shared_ptr<AgentMission> run = AgentMgr::Instance().CurAgentMission;
  const AgentTurn* const turn = run ? run->GetCurTurn() : nullptr;
  // The lambda holds its own share of the run, which therefore lives until the set-up is done. It
  // reports failure if the prefab has no spawn or the run has no current turn.
  const auto handOverRun = [run](SceneObject& root) {
    AgentSpawn* const spawn = root.Find<AgentSpawn>();
    return spawn && spawn->Init(run);
  };
  // Without a turn the scene name is empty. A turn must have at least one level, as its first is
  // read unchecked.
  return {.scene = turn ? turn->levelList.front().agentEntity->scene : "",
          .prefab = "Prefabs/AgentSpawn",
          .missingMessage = "agent spawn null!",
          .isResource = true,
          .setUp = handOverRun};
}

int AgentMode::AnalyticsCode() const {
  return AgentMgr::Instance().curMode == AgentMgr::Mode::LOOP ? LevelCode::kAgentLoop : LevelCode::kAgentNormal;
}

float AgentMode::Buff(FightAdditionType type) const { return AgentMgr::Instance().GetFightBuffTotal(type); }
