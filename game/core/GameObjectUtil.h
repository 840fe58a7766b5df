#pragma once

#include <string_view>

#include "engine/scene/SceneObject.h"

namespace GameObjectUtil {

// Unlike the engine's `Clone`, these forget the original's pose. The copy is in place before its creation hooks run.
SceneObject& Clone(const SceneObject& original, SceneObject* parent, Vec3 position = Vec3::Zero, Vec3 scale = Vec3::One,
                   Vec3 angles = Vec3::Zero);
void SetParent(SceneObject& object, SceneObject* parent, Vec3 position = Vec3::Zero, Vec3 scale = Vec3::One,
               Vec3 angles = Vec3::Zero);
// A copy that keeps the original's local pose, and takes the parent's layer for its root.
SceneObject& AddChild(SceneObject* parent, const SceneObject& original);
inline void ClearChilds(SceneObject& parent) { parent.DestroyChildren(); }

// For the object and all below it, inactive ones too. An unknown name is logged and changes nothing.
void SetLayer(SceneObject& object, std::string_view layerName);
void SetLayer(SceneObject& object, int layer);
// Switches the renderers of the object and of what is active below it.
void SetMeshsVisable(SceneObject& object, bool visible);

template <class T>
T& GetOrCreatComponent(SceneObject& object) {
  return object.FindOrAdd<T>();
}

constexpr Vec3 IgnoreY(Vec3 v) { return Flat(v); }
constexpr Vec3 IgnoreXZ(Vec3 v) { return {0, v.y, 0}; }

// Whether two points are at most that far apart: in space, on the ground, in height.
inline bool ReachTarget(Vec3 self, Vec3 target, float distance) { return Distance(self, target) <= distance; }
inline bool ReachTargetIgnoreY(Vec3 self, Vec3 target, float distance) {
  return ReachTarget(IgnoreY(self), IgnoreY(target), distance);
}
inline bool ReachTargetIgnoreXZ(Vec3 self, Vec3 target, float distance) {
  return ReachTarget(IgnoreXZ(self), IgnoreXZ(target), distance);
}

}  // namespace GameObjectUtil
