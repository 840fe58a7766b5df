#pragma once

#include <functional>

#include "engine/base/Vector.h"
#include "game/npc/NpcGunCategory.h"

class NpcController;

// Sends a bullet from the muzzle to the shooter's `killTarget`, if that is the player or a person. The pool may refuse
// it; then `onArrival` is never called.
void FireAtKillTarget(const NpcController& shooter, NpcGunCategory category, Vec3 muzzle,
                      const std::function<void()>& onArrival);
