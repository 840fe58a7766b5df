/*
 * Plays the cancel sound and closes itself when btn_rebirth is clicked.
 */
#include "attic/hud/DiePanel.h"

void DiePanel::OnInit() {
  GetChild("btn_rebirth").SetClick([this] {
    PlaySound(UISound::Cancel);
    HideCurPanel();
  });
}
