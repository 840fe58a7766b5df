/*
 * Plays one transition on showing and another on closing; two of the three buttons close the
 * window, while `btn_ok` just makes a sound.
 */
#include "attic/ui/VisionLowWindow.h"

#include "engine/ui/Ui.h"

void VisionLowWindow::OnInit() {
  GetChild("btn_no").SetClick(this, &VisionLowWindow::Close);
  GetChild("btn_quit").SetClick(this, &VisionLowWindow::Close);
  GetChild("btn_ok").SetClick([] { PlaySound(UISound::Click); });
}

void VisionLowWindow::DoShowAnimation() { GetTransition("show").Play(); }

void VisionLowWindow::Close() {
  PlaySound(UISound::Cancel);
  // The panel is destroyed from the transition's callback, so it stays while the transition plays.
  GetTransition("close").Play([this] { DestoryCurPanel(); });
}
