#pragma once

#include "game/player/weapons/WeaponController.h"

class Renderer;

// The camera in the player's hands. It is lifted and lowered like a gun, but its shot only runs the callback, in which
// the HUD takes the picture. `CurBulletNum` is its films; it never reloads.
class PhotoCameraCtrl : public WeaponController {
 public:
  Ref<Renderer> smr;  // the screen on its back; may be absent

  void DoShoot(Action callback) override;
  // Shows on that screen what the player sees now.
  void UpdateScopeTexture();

  // Its model has arms of its own.
  void OnCreate() override {}
  // The space bar is the HUD's.
  void OnFrame() override;

 protected:
  void OnShoot() override;
  void ShootCompleted() override;

  DESCRIBE(PhotoCameraCtrl, (WeaponController), smr)
};
