#pragma once

#include "game/player/cameras/CameraBase.h"

// The camera of a scene behind windows.
class CameraUI : public CameraBase {
 public:
  inline static Ref<CameraUI> Instance;

  Shake shake_GunUpgrade;

  CameraUI() : CameraBase(CameraType::UI) {}

  void OnStart() override { Instance = this; }

  // Does nothing while the last one still plays.
  void DoShake_GunUpgrade();

  DESCRIBE(CameraUI, (CameraBase), shake_GunUpgrade)
};
