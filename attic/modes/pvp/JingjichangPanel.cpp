/*
 * Wires one button to close the arena and two to open other panels, which leaves the arena itself
 * open. btn_game opens two panels, FightingPanel first.
 */
#include "attic/modes/pvp/JingjichangPanel.h"

#include "engine/ui/Ui.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/FightingPanel.h"
#include "game/ui/panels/KillNodePanel.h"
#include "game/ui/panels/WuqikuPanel.h"

void JingjichangPanel::OnInit() {
  GetChild("btn_return").SetClick([this] { HideCurPanel(); });
  GetChild("btn_wuqiku").SetClick([] { ShowPanel(PanelName::WuqikuPanel); });
  GetChild("btn_game").SetClick([] {
    ShowPanel(PanelName::FightingPanel);
    ShowPanel(PanelName::KillNodePanel);
  });
}

// Plays its own transition in place of the base class's showing.
void JingjichangPanel::DoShowAnimation() { GetTransition("t0").Play(); }
