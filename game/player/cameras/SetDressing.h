#pragma once

#include "engine/base/Vector.h"

class NpcController;

// Before the last picture of one who lies dead, puts aside what a film's director would: what goes through him, hangs
// in the air, or stands between him and the lens at `place`.
namespace SetDressing {

constexpr float kReachOfThings = 6;  // metres from him

// What goes through one of his limbs. False if that is a rail or a floor.
bool ClearLimbs(const NpcController& person);
// Of what has burst about one who is about to fall: he would lie on its shards, and those would be gone at the cut.
void ClearPieces(const NpcController& person);
// What he or others have thrown off may yet come to rest before him, a ladder may still tip over above him, or it lies
// right before the lens, and a piece of a wreck may lie in somebody.
void ClearFalling(const NpcController& person, Vec3 place);
// What lies about him has a soft shadow of its own: by night it would seem to float.
void ShadeThings(const NpcController& person);
// The smoke of the blast that has killed him. Flames that were only about to rise out of a wreck are ablaze.
void ClearSmoke(const NpcController& person, Vec3 place);
// Chairs and tables fall over, or are moved. True if any did.
bool ClearFurniture(const NpcController& person, Vec3 place);

}  // namespace SetDressing
