#pragma once

#include <string>

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "game/effects/RadialBlurEffect.h"

// On the camera that a `SnipeFinalBullet` takes along. Blur and animator may be absent.
class CameraFinalBullet : public Component {
 public:
  Ref<RadialBlurEffect> radialBlur;
  Ref<Animator> animator;

  // Where the bullet starts.
  Vec3 Anchor() const { return Object().Position() - Object().Forward(); }

  void SetRadialBlurEnable(bool enable) {
    if (radialBlur) radialBlur->SetEnabled(enable);
  }
  void SetRadialBlurFactor(float factor) {
    if (radialBlur) radialBlur->lerpFactor = factor;
  }
  void PlayAnimation(const std::string& aniName) {
    if (animator && !aniName.empty()) animator->Play(aniName);
  }

  DESCRIBE(CameraFinalBullet, (Component), radialBlur, animator)
};
