#pragma once

#include "game/ui/FairyUIBase.h"

struct PvpScoreItem;

// The score of a solo match, for a moment after each kill.
class PvpSoloGetScoreWindow : public FairyUIBase {
 public:
  void DoShowAnimation() override;

 private:
  // Shows them, and then hides the window.
  void RefreshInfo(const PvpScoreItem& score);
};
