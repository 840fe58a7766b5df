#pragma once

#include "game/combat/Blow.h"

class IHitAble;
class SceneObject;

// A blow that a ray has found, with whom it is for. Made by `HitManager::InitHitInfo`, and kept by `std::shared_ptr`.
// To apply it: `info->hitAble->OnHit(*info)`.
struct HitInfo : Blow {
  Ref<IHitAble> hitAble;  // empty for a surface that is only marked
  Vec3 normal;
  Ref<SceneObject> hitPoint;  // on a person: a marker at `point` that moves with the bone
};
