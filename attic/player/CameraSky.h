#pragma once

#include "game/player/cameras/CameraBase.h"

// Draws the sky layer before all else, as the live view of the world sees it. The game's own views draw their sky
// themselves; this one is for a view that only clears the depth.
class CameraSky : public CameraBase {
 public:
  CameraSky() : CameraBase(CameraType::Sky) {}

  void OnCreate() override;
  void OnLateFrame() override;

  DESCRIBE(CameraSky, (Component))
};
