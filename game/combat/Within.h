#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

// Those of a mission's list who are no farther than `radius` from the point, the dead too. It is a copy, so the caller
// may hit them: but each blow may destroy the later ones.
template <class Thing>
std::vector<Ref<Thing>> Within(const std::vector<Ref<Thing>>& things, Vec3 point, float radius) {
  std::vector<Ref<Thing>> near;
  for (const Ref<Thing>& thing : things) {
    if (thing && Distance(thing->CurTransform().Position(), point) <= radius) near.push_back(thing);
  }
  return near;
}
