#pragma once

#include <vector>

#include "engine/animation/HumanBone.h"
#include "game/modes/racing/zombies/RacingZombieCtrl.h"

// What the car and the obstacles share when they touch a zombie.
namespace ZombieContact {

// Null unless the collider is a zombie's head or body.
RacingZombieCtrl* OwnerOf(const Collider& collider);
// A zombie has many colliders: true only the first time that it is entered in the list. The destroyed leave the list.
bool IsFirst(std::vector<Ref<RacingZombieCtrl>>& met, RacingZombieCtrl& zombie);
// A blow of all its hit points on that bone, away from `source`.
void Kill(RacingZombieCtrl& zombie, HumanBone bone, Vec3 source, float force, HitType type);

}  // namespace ZombieContact
