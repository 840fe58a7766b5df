/*
 * Closes the windows of an agent run and sets the run's state for what follows: a new scene load,
 * the hub, or a fight that goes on in the same scene. NextTurn and Collect both clear the windows
 * first, and GiveUp ends in Collect. Revive closes the failure window alone and loads nothing.
 */
#include "game/results/run/RunExit.h"

#include "game/core/GameController.h"
#include "game/core/LoadingSceneManager.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/results/MissionExit.h"
#include "game/sdk/GameEvents.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ActivityPanel.h"
#include "game/ui/panels/ActivityWindow.h"
#include "game/ui/panels/AgentFailedWindow.h"
#include "game/ui/panels/AgentPauseWindow.h"
#include "game/ui/panels/AgentSuccessWindow.h"

namespace {

constexpr int kRevivesOfARun = 3;

// No load clears the windows of a run away.
void CloseRunWindows() {
  for (const PanelName::Id panel : {PanelName::AgentPauseWindow, PanelName::AgentSuccessWindow,
                                    PanelName::AgentFailedWindow, PanelName::ActivityWindow}) {
    FairyUIManager::Instance().DestroyPanel(panel);
  }
  MissionExit::ClearWindows();
}

}  // namespace

namespace RunExit {

void NextTurn() {
  CloseRunWindows();
  MissionExit::SetState(MissionState::None);
  AgentMgr::Instance().PlayerState = AgentState::Idle;
  LoadingSceneManager::Instance().LoadScene();
}

void Collect() {
  CloseRunWindows();
  AgentMgr::Instance().CollectReward();
  MissionExit::ToMenus(PanelName::ActivityPanel);
}

void GiveUp() {
  const GameController& game = GameController::Instance();
  if (game.useFirebaseLog) GameEvents::sendGameResult(game.GetMissionLevel(), false);
  Collect();
}

// With a playerRePlayTime of 2 this gives 3 - 2 = 1. Revive raises that count without testing it,
// so whoever offers a revive asks here first.
int RevivesLeft() { return kRevivesOfARun - AgentMgr::Instance().playerRePlayTime; }

void Revive() {
  FairyUIManager::Instance().DestroyPanel(PanelName::AgentFailedWindow);
  AgentMgr& run = AgentMgr::Instance();
  ++run.playerRePlayTime;
  run.PlayerState = AgentState::Idle;
  // The revive is counted and the state is Idle even when there is no player to call.
  if (run.player) run.player->OnRevive();
}

}  // namespace RunExit
