/*
 * Sums up the rewards of a run and offers the ways on: continue, revive or give up. AgentMgr's
 * PlayerState decides which buttons are there and what Continue does. These three ways leave
 * through CloseAnd, which lets the window close before the run goes on or ends.
 */
#include "game/modes/agent/windows/ActivityWindow.h"

#include "engine/ui/Ui.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/results/MissionExit.h"
#include "game/results/run/RunExit.h"
#include "game/results/run/TileList.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/panels/AgentPauseWindow.h"

void ActivityWindow::OnInit() {
  GetChild("btn_close").SetClick([this] { Dismiss(); });
  GetChild("btn_next").SetClick(this, &ActivityWindow::Continue);
  GetChild("btn_re").SetClick(this, &ActivityWindow::Revive);
  GetChild("btn_quit").SetClick([this] {
    PlaySound(UISound::Click);
    CloseAnd(RunExit::GiveUp);
  });
}

void ActivityWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const AgentMgr& run = AgentMgr::Instance();
  const AgentMgr::Rewards rewards = run.ReturnAllRewardList();
  TileList::ShowRewards(GetChild<ui::List>("list_reward"), rewards);
  GetController("empty").SetPage(rewards.empty());
  GetChild("btn_re").SetVisible(run.PlayerState == AgentState::Fail && RunExit::RevivesLeft() > 0);
  // In Idle the button leads back into the paused fight, in Victory on to the next turn.
  GetChild("btn_next").SetVisible(run.PlayerState == AgentState::Idle || run.PlayerState == AgentState::Victory);
  GetTransition("show").Play();
}

void ActivityWindow::Continue() const {
  PlaySound(UISound::Click);
  if (AgentMgr::Instance().PlayerState == AgentState::Victory) return CloseAnd(RunExit::NextTurn);
  CloseAnd([] {
    HidePanel(PanelName::AgentPauseWindow);
    MissionExit::SetState(MissionState::Sniping);
  });
}

void ActivityWindow::Revive() {
  PlaySound(UISound::Click);
  QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kAgentRevive, [window = Ref(this)] {
    if (window) window->CloseAnd(RunExit::Revive);
  });
}

// The action runs after the panel has been destroyed, so it must not need the window. The plain
// function pointer sees to that, as a lambda with captures does not convert to it.
void ActivityWindow::CloseAnd(void (*action)()) const {
  GetTransition("close").Play([this, action] {
    DestoryCurPanel();
    action();
  });
}
