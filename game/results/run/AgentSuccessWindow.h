#pragma once

#include "game/results/run/RunResultWindow.h"

struct EndlessRaceItem;

// After each turn that the agent has won. With an `EndlessRaceItem` it is the result of a run on the endless road
// instead, and pays its tokens.
class AgentSuccessWindow : public RunResultWindow {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  // Also the pages of the controller "outcome".
  enum class Outcome { Turn, Region, Race };

  void ShowRace(const EndlessRaceItem& race) const;
  Routine Celebrate();
  void Next();

  Outcome outcome = Outcome::Turn;
};
