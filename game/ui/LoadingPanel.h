#pragma once

#include <functional>

#include "game/ui/FairyUIBase.h"

// The loading screen of all modes but that of the agents.
class LoadingPanel : public FairyUIBase {
 public:
  // Progress beyond this is not shown: a bar that is full has finished.
  static constexpr int kLastShownPercent = 95;
  // Of game time: how long the full bar is seen.
  static constexpr float kCompleteSeconds = 0.1f;

  inline static Ref<LoadingPanel> Instance;

  void OnInit() override;
  void DoShowAnimation() override;

  void SetLoadBar(int percent);
  void SetBarComplete(std::function<void()> afterwards);

 private:
  void SetFill(float amount);
};
