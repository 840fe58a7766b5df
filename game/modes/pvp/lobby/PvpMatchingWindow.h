#pragma once

#include "game/modes/pvp/lobby/SearchClock.h"
#include "game/ui/FairyUIBase.h"

// The search for opponents. While it is open a match may start; closing it gives the ticket back.
class PvpMatchingWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnFrame() override;

 private:
  SearchClock clock;
};
