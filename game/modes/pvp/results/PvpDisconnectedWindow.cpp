/*
 * Plays its show transition when opened; the close button hides the window first and then leaves
 * the match.
 */
#include "game/modes/pvp/results/PvpDisconnectedWindow.h"

#include "engine/ui/Ui.h"
#include "game/modes/pvp/results/LeaveMatch.h"

void PvpDisconnectedWindow::OnInit() {
  GetChild("btn_close").SetClick([this] {
    PlaySound(UISound::Click);
    HideCurPanel();
    LeaveMatch();
  });
}

void PvpDisconnectedWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
}
