#pragma once

#include "game/ui/FairyUIBase.h"

// Offers a GPS for a video. Opened by `FairyUIManager::ShowUseGpsWindow`, whose tip's `yesAction` grants it and closes
// the window.
class GPSWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
};
