#pragma once

#include "game/player/cameras/CameraBase.h"

// Draws the special layer over the world, through walls, as the kill camera or else the sniper sees it.
class CameraSpecial : public CameraBase {
 public:
  CameraSpecial() : CameraBase(CameraType::Special) {}

  void OnCreate() override;
  void OnLateFrame() override;
};
