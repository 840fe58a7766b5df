#pragma once

#include "game/player/weapons/WeaponController.h"

// A rifle whose every bullet explodes.
class SniperSpreadCtrl : public WeaponController {
 protected:
  bool CheckBulletBomb() const override { return true; }
  void CreateBulletBombEffect(Vec3 point) override;
};
