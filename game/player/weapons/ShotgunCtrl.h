#pragma once

#include "game/player/weapons/WeaponController.h"

// A gun that fires a cone of pellets, which share its damage: one where the sight points, the others in a ring round
// it. A target takes all the pellets that meet it as one blow.
class ShotgunCtrl : public WeaponController {
 protected:
  void LogicShoot(const Ray& ray, LayerMask mask) override;
};
