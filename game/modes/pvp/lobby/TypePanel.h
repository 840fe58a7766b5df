#pragma once

#include "game/ui/FairyUIBase.h"

// The two kinds of match. Either leads to the lobby, where it is then chosen.
class TypePanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
};
