#pragma once

#include "game/modes/pvp/lobby/SearchClock.h"
#include "game/ui/FairyUIBase.h"

// Another form of PvpMatchingWindow, with its timings. It starts no match: whatever ends it gives the ticket back.
class PairWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnFrame() override;

 private:
  void OnClose();

  SearchClock clock;
};
