#pragma once

#include "engine/scene/SceneObject.h"

class WeaponController;

// Takes the events of the gun's clips, on the object of its animator. The arms play the same clips and take none.
class WeaponAnimatorEvent : public Component {
 public:
  Ref<SceneObject> ejectPoint;
  Ref<SceneObject> emptyCase;  // a template; without one nothing is thrown out

  void Init(WeaponController& owner);

  // Named as the clips call them.
  void PlayAudio(int index);
  void PlayReloadEffect();
  void eject();

 private:
  Ref<WeaponController> gun;

  DESCRIBE(WeaponAnimatorEvent, (Component), ejectPoint, emptyCase, PlayAudio, PlayReloadEffect, eject)
};
