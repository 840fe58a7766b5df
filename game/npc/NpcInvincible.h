#pragma once

#include "engine/base/Curve.h"
#include "engine/scene/SceneObject.h"

// The shield round a person who can't be hurt: the colour of its renderer pulses for as long as it is shown.
class NpcInvincible : public Component {
 public:
  Color upgradeFeedbackColor = Color::White;
  Curve upgradeFeedbackCurve;      // strength over one pulse
  float upgradeFeedbackSpeed = 1;  // pulses a second

  void ShowInvincibleEffect();
  void HideInvincibleEffect();
  void OnCreate() override;
  void OnFrame() override;

 private:
  float progress = 0;

  DESCRIBE(NpcInvincible, (Component), upgradeFeedbackColor, upgradeFeedbackCurve, upgradeFeedbackSpeed)
};
