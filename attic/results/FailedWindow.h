#pragma once

#include "game/results/FailureWindow.h"

// A lost mission in one typed sentence: the first time why it was lost, from then on how it can be won.
class FailedWindow : public FailureWindow {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  int RetryPrice() const override { return 1; }
  static std::string TakeFailureTextId();
};
