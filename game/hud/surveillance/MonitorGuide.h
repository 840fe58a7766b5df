#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"

namespace ui {
class Panel;
}

// The tutor of `MonitorPanel`. A few missions each teach one thing about the cameras, until they have been passed.
class MonitorGuide : public Component {
 public:
  void Init(ui::Panel& monitorLabel);
  // At every show of the HUD.
  void Begin();
  // Takes all its hints away.
  void End();

  // ---- What the player does
  void Zoomed();
  void CameraChanged(int index);
  void Locked(std::string_view roleId);

 private:
  // The pages of "guidetype".
  enum class Pointing { None, AtNext, AtBoth };

  void Delay(float seconds, std::function<void()> step);
  void TeachZoom();
  void Point(Pointing pointing);
  void ShowArrow(bool show);
  void LauchGuid();
  void Say(std::string_view textId);

  Ref<ui::Panel> label;
  std::string lesson;       // the mission's id; empty when there is nothing to teach
  bool sliderGuid = false;  // the hand shows how to zoom
};
