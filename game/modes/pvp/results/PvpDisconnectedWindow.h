#pragma once

#include "game/ui/FairyUIBase.h"

// Tells a player who has turned away from a match that it is lost.
class PvpDisconnectedWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
};
