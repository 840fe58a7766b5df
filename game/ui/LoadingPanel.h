#pragma once

#include <functional>

#include "game/ui/FairyUIBase.h"

// The loading screen of all modes but that of the agents.
class LoadingPanel : public FairyUIBase {
 public:
  inline static Ref<LoadingPanel> Instance;

  void OnInit() override;
  void DoShowAnimation() override;

  void SetLoadBar(int percent);
  void SetBarComplete(std::function<void()> afterwards);

 private:
  void SetFill(float amount);
};
