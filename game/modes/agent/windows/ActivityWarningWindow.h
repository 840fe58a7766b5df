#pragma once

#include "game/ui/FairyUIBase.h"

// Before a run in a region for which the agent is too weak: he may step to another region, dress better, or go in all
// the same.
class ActivityWarningWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Refresh() const;
  void ShowNeed(std::string_view row, int has, int needs) const;
  void StepBack();
  void StepOn();
  void Start();
  void BeginRun() const;

  int Nowlevel = 1;  // the region on view
};
