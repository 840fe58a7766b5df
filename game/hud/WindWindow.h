#pragma once

#include "game/ui/FairyUIBase.h"

// Teaches how to hold against the wind or the bullet's drop. Its argument is a `windGuidBase`.
class WindWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Close();
};
