#pragma once

#include <functional>

#include "engine/base/Vector.h"
#include "game/npc/NpcGunCategory.h"

class NpcController;
class SceneObject;

// How loud a shot at this target is at least. A player who can't hear that he is shot at can't answer it.
float LeastVolumeOfShotAt(const SceneObject* target);

// Sends a bullet from the muzzle to the shooter's `killTarget`, if that is the player or a person. The pool may refuse
// it; then `onArrival` is never called.
void FireAtKillTarget(const NpcController& shooter, NpcGunCategory category, Vec3 muzzle,
                      const std::function<void()>& onArrival);
