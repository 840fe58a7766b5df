#pragma once

#include "engine/base/Ref.h"

class Camera;
class PropBase;
class SightCtrl;

// Watches what lies in the line of fire. When the scope has rested on a prop for a moment, the HUD tells what it does
// and the prop shows its reach.
class PropProbe {
 public:
  // Once a frame. `sight` may be null.
  void Update(const Camera& camera, const SightCtrl* sight);

 private:
  void TurnTo(PropBase* prop);
  void Dwell();

  Ref<PropBase> curRayProp;
  float seekPropTimer = 0;
  float lockPropTimer = 0;
  bool propAlert = false;
};
