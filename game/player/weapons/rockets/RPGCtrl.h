#pragma once

#include "game/effects/rockets/MissileParam.h"
#include "game/effects/rockets/MissileSetting.h"
#include "game/player/weapons/WeaponController.h"

// A launcher: in place of a bullet it sends a rocket along the line of sight.
class RPGCtrl : public WeaponController {
 public:
  Ref<SceneObject> fireContainer;  // where the flash is
  Ref<SceneObject> target;         // its rockets home in on this, if a level names one
  MissileSetting missileSetting;
  MissileParam missileParam;
  float createMissileDelay = 0;  // seconds from the trigger to the launch

 protected:
  void LogicShoot(const Ray& ray, LayerMask mask) override;
  void OnReload() override;
  void CrossModeChanged(AimMode newMode) override;
  void CreateMuzzleFire() override;

 private:
  void Launch(Vec3 direction);
  void SetVirtualMissilesVisable(bool visible);

  DESCRIBE(RPGCtrl, (WeaponController), fireContainer, target, missileSetting, missileParam, createMissileDelay)
};
