#pragma once

#include "engine/base/Vector.h"

class SceneObject;
struct HitInfo;

// The effects that blows leave on a person. The first two heed the player's setting for blood.
namespace NpcWounds {

// A spray of blood, or a puff of cloth.
void PlayImpact(Vec3 point);
// It moves with the body.
void PlayBulletHole(const HitInfo& hit);
// On the ground under the wound of a body whose lowest bone lies at that height. It stays.
void PlayPool(Vec3 wound, float lowestBone);
// Fire and smoke that grow on a bone, and stay.
void SetAlight(SceneObject& bone);
// Leaves only the smoke.
void PutOut(const SceneObject& person);

}  // namespace NpcWounds
