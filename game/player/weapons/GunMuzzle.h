#pragma once

#include "game/player/weapons/GunPart.h"

// What sits on the end of the barrel.
class GunMuzzle : public GunPart {
 public:
  Ref<SceneObject> fireEffectPoint;  // where the flash plays

  DESCRIBE(GunMuzzle, (GunPart), fireEffectPoint)
};

class GunMuffler : public GunMuzzle {
  DESCRIBE(GunMuffler, (GunMuzzle))
};
