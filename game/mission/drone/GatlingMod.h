#pragma once

#include "engine/scene/SceneObject.h"

class Animator;
class Camera;
class EffectController;

// The gatling as the player sees it below the drone's camera, "Prefabs/Weapon/GatlingMod".
class GatlingMod : public Component {
 public:
  Ref<SceneObject> muzzlePoint;
  Ref<Camera> cam;         // draws the gun over the view
  Ref<Animator> animator;  // turns the barrels

  void OnFrame() override;

  void HandleGatlingModVisable(bool visable);
  // Also spins the barrels up; they run down by themselves.
  void PlayMuzzleFire();

 private:
  Ref<EffectController> muzzleFireEffect;

  DESCRIBE(GatlingMod, (Component), muzzlePoint, cam, animator)
};
