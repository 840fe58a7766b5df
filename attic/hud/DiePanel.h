#pragma once

#include "game/ui/FairyUIBase.h"

// Tells a player in a match that he is down.
class DiePanel : public FairyUIBase {
 public:
  void OnInit() override;
};
