#pragma once

#include "engine/base/Vector.h"

class EffectController;
class NpcController;
class SceneObject;
struct HitInfo;

// The effects that blows leave on a person. The first three heed the player's setting for blood.
namespace NpcWounds {

// A spray of blood, or a puff of cloth.
void PlayImpact(Vec3 point);
// Of a shot that he hardly felt.
void PlayGraze(Vec3 point);
// It moves with the body.
void PlayBulletHole(const HitInfo& hit);
// On the ground below a wound, where it stays, or on the boat that carries the dead. Nobody sees where the blood goes
// that drips from a balcony, or in the car in which he sits.
EffectController* PlayPool(const NpcController& person, Vec3 wound);
// At that place, below everything beside it.
float HeightOfPool(const EffectController& pool, Vec3 place);
// Who has fallen far or was struck by something heavy.
bool BleedsFromHead(const NpcController& person);
// With all that he wears: a blast leaves nothing as good as new, and nothing at all of a vest or a bag.
void Blacken(const NpcController& person);
inline constexpr float kSecondsInFlash = 0.12f;  // of a blast: then it burns him
// Fire and smoke that grow on a bone, and stay.
void SetAlight(SceneObject& bone);
// Leaves only the smoke.
void PutOut(const SceneObject& person);

}  // namespace NpcWounds
