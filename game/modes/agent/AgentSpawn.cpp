/*
 * Builds the rooms of one turn, one after another, as children of its own object. It is given the
 * run first, clones the current level's room on start, and then lives on mission events: the start
 * of the walk makes it look up the next room, and the pass either replaces the room or ends the
 * turn. Bundles load asynchronously, so building a room and looking ahead are routines. When the
 * turn is over, the window shown depends on whether the whole run is complete.
 */
#include "game/modes/agent/AgentSpawn.h"

#include "game/core/DebugUtil.h"
#include "game/core/EventsManager.h"
#include "game/core/GameController.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/LoadingSceneManager.h"
#include "game/data/BundlesManager.h"
#include "game/data/rows/AgentEntity.h"
#include "game/modes/agent/AgentCtrl.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/sdk/GameEvents.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/AgentSuccessWindow.h"
#include "game/ui/panels/AirDropWindow.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/MapPanel.h"

// Must come before `OnStart`, whose routine uses the turn unchecked. False means that there is no
// run or no turn left to play.
bool AgentSpawn::Init(std::shared_ptr<AgentMission> mission) {
  agentMission = std::move(mission);
  curAgentTurn = agentMission ? agentMission->GetCurTurn() : nullptr;
  return curAgentTurn != nullptr;
}

void AgentSpawn::OnStart() {
  // That of the turn before: its bars and arrows belong to people who are gone.
  FairyUIManager::Instance().DestroyPanel(PanelName::FightPanel);
  StartRoutine(CreateLevel());
  EventsManager::Instance().NotifEvent.Add(this, &AgentSpawn::HandleNotifEvent);
}

Routine AgentSpawn::CreateLevel() {
  AgentLevel& level = *curAgentTurn->GetCurLevel();
  const std::string& name = level.agentEntity->prefab;
  const bool usesBundles = GameController::Instance().applyAB;
  // Loading the bundle comes first, since the lookup below expects the prefab to be there.
  if (usesBundles) co_await BundlesManager::Instance().LoadBundleOfAsset(name);

  const SceneObject* const room = MissionsManager::GetLevelPrefabByName(name);
  // A prefab without an `AgentCtrl` is treated like a missing one.
  if (!room || !room->Find<AgentCtrl>()) {
    DebugUtil::LogError("{0}", usesBundles ? "curAgentPrefab null!" : "agent null!");
    // Waits for the present load to end before starting another, then pays out what the run has
    // earned and returns to the map.
    co_await Wait::Until([] { return !LoadingSceneManager::IsLoading(); });
    AgentMgr::Instance().CollectReward();
    LoadingSceneManager::Instance().LoadUI(PanelName::MapPanel, LoadingSceneManager::kFailureText);
    co_return;
  }
  // First, so that there are never two players, guns and judges.
  if (curAgentCtrl) Destroy(curAgentCtrl->Object());
  curAgentCtrl = GameObjectUtil::Clone(*room, &Object()).Find<AgentCtrl>();
  // The pointer to the level shares ownership of the whole run, so the run lives as long as the
  // room's controller holds its level.
  curAgentCtrl->Init({agentMission, &level});
}

Routine AgentSpawn::LookAhead() {
  const AgentLevel* const next = curAgentTurn->GetNextLevel();
  // In the last level there is nothing to look towards.
  if (!next) co_return;
  const std::string& name = next->agentEntity->prefab;
  co_await BundlesManager::Instance().LoadBundleOfAsset(name);
  const SceneObject* const room = MissionsManager::GetLevelPrefabByName(name);
  const AgentCtrl* const nextCtrl = room ? room->Find<AgentCtrl>() : nullptr;
  // Works on the next room's template, which is not cloned until the pass.
  if (nextCtrl && curAgentCtrl) curAgentCtrl->LookTowards(*nextCtrl);
}

void AgentSpawn::HandleNotifEvent(const MissionEvent& event) {
  if (event.eventType == MissionEventType::前往下一关) StartRoutine(LookAhead());
  // `Complete` is asked last because it changes the level. A repeated pass event gets false there
  // and does not build a second room.
  if (event.eventType != MissionEventType::关卡通过 || !curAgentCtrl || !curAgentCtrl->Complete()) return;
  // Read after `Complete` has marked the level, so the turn's check includes the one just passed.
  if (curAgentTurn->CheckComplete()) {
    EndTurn();
  } else {
    StartRoutine(CreateLevel());
  }
}

void AgentSpawn::EndTurn() {
  MissionDirector::ResultDue();
  // The delay comes from the room's own settings and runs on its controller.
  curAgentCtrl->After(Wait::Seconds(curAgentCtrl->settlementIntervalPass), [this] { ShowResult(); });
}

void AgentSpawn::ShowResult() const {
  FairyUIManager& windows = FairyUIManager::Instance();
  // With turns still to play he gets the success window; a finished run goes on to the air drop
  // and is reported.
  if (!agentMission->CheckComplete()) {
    windows.ShowPanelNew(PanelName::AgentSuccessWindow);
    return;
  }

  const AgentMgr& agent = AgentMgr::Instance();
  // Endless runs register no region as passed.
  if (agent.curMode == AgentMgr::Mode::NORMAL) AgentMgr::RegisterRegionPass(agent.curRegion);
  windows.ShowPanelNew(PanelName::AirDropWindow);
  const GameController& game = GameController::Instance();
  if (game.useFirebaseLog) GameEvents::sendGameResult(game.GetMissionLevel(), true);
}
