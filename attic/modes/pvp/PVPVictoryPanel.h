#pragma once

#include "game/ui/FairyUIBase.h"

// A banner of victory; a tap leads on to MvpPanel.
class PVPVictoryPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
};
