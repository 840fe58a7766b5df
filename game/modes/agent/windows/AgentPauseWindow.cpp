/*
 * Shows the activity's title and text over the paused fight, with buttons to go on, open the bag
 * or leave. Continue sets the mission back to Sniping after the hide transition has ended, so the
 * fight does not resume behind a visible window.
 */
#include "game/modes/agent/windows/AgentPauseWindow.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/ActivityEntity.h"
#include "game/hud/displays/LootBag.h"
#include "game/results/MissionExit.h"
#include "game/results/SceneVeil.h"
#include "game/ui/panels/ActivityWindow.h"

namespace {

// Counted from 0, so this is the second row.
constexpr size_t kAgentActivityRow = 1;
// At this speed a transition of 0.3 seconds takes 0.2.
constexpr float kPauseTransitionSpeed = 1.5f;

}  // namespace

void AgentPauseWindow::OnInit() {
  Object().Add<SceneVeil>();
  const ActivityEntity& activity = ConfigManager::Instance().lstActivityEntity.GetList().at(kAgentActivityRow);
  GetChild<ui::Text>("com_info/text_title").SetTextId(activity.title);
  GetChild<ui::Text>("com_info/text_desc").SetTextId(activity.windowDesc);
  for (const char* transition : {"show", "hide"}) GetTransition(transition).speed = kPauseTransitionSpeed;

  GetChild("btn_continue").SetClick(this, &AgentPauseWindow::Continue);
  GetChild("btn_bag").SetClick(LootBag::Open);
  GetChild("btn_quit").SetClick([] {
    PlaySound(UISound::Click);
    // The pause stays open underneath; ActivityWindow hides it if the player goes on.
    ShowPanel(PanelName::ActivityWindow);
  });
}

void AgentPauseWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
}

void AgentPauseWindow::Continue() {
  PlaySound(UISound::Click);
  GetTransition("hide").Play([this] {
    DestoryCurPanel();
    MissionExit::SetState(MissionState::Sniping);
  });
}
