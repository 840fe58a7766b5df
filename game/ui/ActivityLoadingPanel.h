#pragma once

#include <functional>

#include "game/ui/FairyUIBase.h"

// The loading screen of the agent mode: a car drives along its bar.
class ActivityLoadingPanel : public FairyUIBase {
 public:
  inline static Ref<ActivityLoadingPanel> self;

  void OnInit() override;
  void DoShowAnimation() override;

  void SetValue(int percent);
  void SetBarComplete(std::function<void()> afterwards);

 private:
  void PlaceCar(float share);
};
