#pragma once

#include "game/ui/FairyUIBase.h"

// The pause of an agent's fight: go on, look into the bag, or leave by way of the run's summary.
class AgentPauseWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Continue();
};
