#include "attic/hud/DiePanel.h"

#include "game/core/AudioManager.h"

void DiePanel::OnInit() {
  GetChild("btn_rebirth").SetClick([this] {
    AudioManager::Instance().PlaySound(UISound::Cancel);
    HideCurPanel();
  });
}
