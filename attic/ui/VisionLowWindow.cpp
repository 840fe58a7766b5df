#include "attic/ui/VisionLowWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"

void VisionLowWindow::OnInit() {
  GetChild("btn_no").SetClick(this, &VisionLowWindow::Close);
  GetChild("btn_quit").SetClick(this, &VisionLowWindow::Close);
  GetChild("btn_ok").SetClick([] { AudioManager::Instance().PlaySound(UISound::Click); });
}

void VisionLowWindow::DoShowAnimation() { GetTransition("show").Play(); }

void VisionLowWindow::Close() {
  AudioManager::Instance().PlaySound(UISound::Cancel);
  GetTransition("close").Play([this] { DestoryCurPanel(); });
}
