#pragma once

#include <memory>

#include "game/combat/HitInfo.h"

namespace HitManager {

// The record of a blow. Without a target it has no body position. On a person it takes the position of the bone, gets a
// marker there, and becomes the body's `curHitInfo` at once, whether it is ever applied or not.
std::shared_ptr<HitInfo> InitHitInfo(IHitAble* hitAble, const Blow& blow, Vec3 normal);

// Whether the kill camera has an X-ray view of the place that was hit.
bool CheckXRayArea(const HitInfo& info);

}  // namespace HitManager
