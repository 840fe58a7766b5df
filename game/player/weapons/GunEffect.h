#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

class EffectController;
class ParticleSystem;

// The effects on a gun's own model: one that always plays, some for its reload, and a counter of the rounds left.
// A gun may lack any of them.
class GunEffect : public Component {
 public:
  std::string bodyEffectID;
  Ref<SceneObject> bodyEffectContainer;
  std::string reloadEffectID;
  std::vector<Ref<SceneObject>> reloadEffectContainerList;
  float reloadEffectDuration = 2;
  // The counter in each of its colours, and the digits within it.
  Ref<ParticleSystem> bulletTotalGreen;
  Ref<ParticleSystem> bulletCountLeftGreen;
  Ref<ParticleSystem> bulletTotalYellow;
  Ref<ParticleSystem> bulletCountLeftYellow;
  Ref<ParticleSystem> bulletTotalRed;
  Ref<ParticleSystem> bulletCountLeftRed;

  void OnCreate() override;
  void PlayReloadEffects();
  // Green for a clip that is more than two thirds full, red for its last third.
  void UpdateBulletCount(int total, int current);

 private:
  std::vector<Ref<EffectController>> reloadEffectCtrlList;

  DESCRIBE(GunEffect, (Component), bodyEffectID, bodyEffectContainer, reloadEffectID, reloadEffectContainerList,
           reloadEffectDuration, bulletTotalGreen, bulletCountLeftGreen, bulletTotalYellow, bulletCountLeftYellow,
           bulletTotalRed, bulletCountLeftRed)
};
