/*
 * Wires the two buttons of a window made elsewhere: both hide it, and btn_rebirth closes DiePanel
 * too.
 */
#include "attic/modes/pvp/PVPRecordPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/panels/DiePanel.h"

void PVPRecordPanel::Bind(ui::Panel& window) {
  // The handlers keep a reference, so `window` must outlive them.
  window.Child("btn_rebirth").SetClick([&window] {
    FairyUIBase::HidePanel(PanelName::DiePanel);
    window.SetVisible(false);
  });
  window.Child("btn_back").SetClick([&window] {
    AudioManager::Instance().PlaySound(UISound::Cancel);
    window.SetVisible(false);
  });
}
