#pragma once

#include "game/ui/FairyUIBase.h"

// A tip that comes with a gift. Opened by `VariousTimesManager::ShowGameTipPluseWindow`.
class GameTipPlusWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  static void Accept();
};
