/*
 * Plays its banner at each showing; a click on n16 hides it and then opens MvpPanel.
 */
#include "attic/modes/pvp/PVPVictoryPanel.h"

#include "engine/ui/Ui.h"
#include "game/ui/panels/MvpPanel.h"

void PVPVictoryPanel::OnInit() {
  GetChild("n16").SetClick([this] {
    HideCurPanel();
    ShowPanel(PanelName::MvpPanel);
  });
}

void PVPVictoryPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show_victory").Play();
}
