#pragma once

#include "game/effects/PostEffect_NightVision.h"
#include "game/progression/weapons/NightVisionParam.h"

// The sniper's light amplifier: it has a switch, and a lens that bends the rim of the picture.
class NightVision : public PostEffect_NightVision {
 public:
  bool active = false;
  float distortion = 0.2f;  // -1 to 1
  float scale = 0.8f;       // 0 to 3

  // Takes that look, and is off.
  void Init(const NightVisionParam& look);
  void Switch(bool on) { active = on; }

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override;
  bool ChangesPicture() const override { return active; }

  DESCRIBE(NightVision, (PostEffect_NightVision), active, distortion, scale)
};
