#pragma once

#include "game/ui/FairyUIBase.h"

// The score of a solo match, for a moment after each kill.
class PvpSoloGetScoreWindow : public FairyUIBase {
 public:
  void DoShowAnimation() override;

 private:
  // Shows the two counts, and then hides the window.
  void RefreshInfo(int my, int other);
};
