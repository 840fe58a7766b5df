#pragma once

#include "engine/scene/Component.h"

namespace ui {
class Label;
}

// What a HUD shows of the mission's time limit. It ticks off the last seconds; without a limit it is hidden.
class TimeLeft : public Component {
 public:
  // `clock` has the skin "time_left".
  void Init(ui::Label& clock);
  // At each show of the HUD.
  void Show();

  void OnFrame() override;

 private:
  Ref<ui::Label> label;
  int secondsShown = 0;
};
