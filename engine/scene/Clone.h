#pragma once

#include <concepts>
#include <memory>

#include "engine/scene/SceneObject.h"

// A copy of a template or of a live object, with all below it: names, poses, switches, and the described fields of its
// components, however deeply nested. References that led into the original lead into the copy; only assets are shared.
// The copy keeps the original's local pose. Its creation hooks have run when the call returns, unless it is inactive.
SceneObject& Clone(const SceneObject& original, SceneObject* parent = nullptr);
// Placed, relative to its parent, before any hook runs.
SceneObject& Clone(const SceneObject& original, SceneObject* parent, Vec3 position, Quat rotation = {});

// Clones the component's object, and gives that component of the copy.
template <std::derived_from<Component> T>
T& Clone(const T& original, SceneObject* parent = nullptr);

// The copy alone, not yet in the world: to be changed and then handed to World::Insert, or to become a template.
std::unique_ptr<SceneObject> CopyTree(const SceneObject& original);
// Makes an empty object of a template such a copy.
void CopyTreeInto(const SceneObject& original, SceneObject& target);

Component& CloneObjectOf(const Component& original, SceneObject* parent);

template <std::derived_from<Component> T>
T& Clone(const T& original, SceneObject* parent) {
  return static_cast<T&>(CloneObjectOf(original, parent));
}
