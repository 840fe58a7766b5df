#pragma once

#include "game/results/FailureWindow.h"

// A lost mission as a list of its goals, each with the coins that it would have paid.
class FailPanel : public FailureWindow {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  int RetryPrice() const override;
};
