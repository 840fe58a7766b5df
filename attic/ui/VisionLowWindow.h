#pragma once

#include "game/ui/FairyUIBase.h"

// Says that there is a newer version of the game.
class VisionLowWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Close();
};
