#pragma once

#include "game/ui/FairyUIBase.h"

// The agent's bag: the cards that he holds, and what his run has brought. The game stands still behind it.
class BagWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Refresh() const;
};
