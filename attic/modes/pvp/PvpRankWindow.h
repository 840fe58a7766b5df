#pragma once

#include "game/ui/FairyUIBase.h"
#include "game/ui/Routes.h"

// The boards of the two kinds of match, as a dialog that keeps touches off while it waits.
class PvpRankWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Request(RankMode mode);
};
