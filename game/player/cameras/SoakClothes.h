#pragma once

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

class KillVictim;
class NpcController;
struct HitInfo;

// Where one will see it: a bullet that strikes an arm or a side goes on to the trunk.
struct HolesInClothes {
  Vec3 entry;
  Vec3 exit;

  static HolesInClothes Of(const KillVictim& victim);
  // Of somebody who is struck just now.
  static HolesInClothes Of(const NpcController& person, const HitInfo& hit);
};
// Blood spreads on his clothes, about the bullet's way through him. `sight`: from the camera to him.
Routine SoakClothes(const KillVictim& victim, Vec3 sight);
// Likewise of somebody else whom it has gone through. The hit has its marker on him.
Routine SoakClothes(const NpcController& person, const HitInfo& hit);
// Whom somebody else has shot, from before him.
Routine SoakClothes(const NpcController& person);
