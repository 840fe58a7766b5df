#pragma once

#include "engine/scene/SceneObject.h"

class Animator;
class Camera;
class EffectController;
class ParticleSystem;
class Renderer;

// The gatling as the player sees it below the drone's camera, "Prefabs/Weapon/GatlingMod".
class GatlingMod : public Component {
 public:
  Ref<SceneObject> muzzlePoint;
  Ref<Camera> cam;         // draws the gun over the view
  Ref<Animator> animator;  // turns the barrels
  Ref<Renderer> barrels;
  Ref<ParticleSystem> cases;  // one flies out with each shot

  void OnFrame() override;

  void HandleGatlingModVisable(bool visable);
  // Also spins the barrels up; they run down by themselves.
  void PlayMuzzleFire();
  // From dark to glowing; `share` is that of full heat.
  void ShowHeat(float share) const;

 private:
  Ref<EffectController> muzzleFireEffect;

  DESCRIBE(GatlingMod, (Component), muzzlePoint, cam, animator, barrels, cases)
};
