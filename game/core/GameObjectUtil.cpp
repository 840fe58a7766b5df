/*
 * Copies, moves and marks scene objects. Both copying functions prepare a loose copy and then give
 * its ownership to the world, returning a reference to the inserted object.
 */
#include "game/core/GameObjectUtil.h"

#include "engine/base/Log.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Clone.h"
#include "engine/scene/World.h"

namespace GameObjectUtil {
namespace {

// Everything is relative to the parent, with the angles as Euler angles.
void Place(SceneObject& object, Vec3 position, Vec3 scale, Vec3 angles) {
  object.SetLocalPose(position, Quat::Euler(angles));
  object.SetLocalScale(scale);
}

}  // namespace

SceneObject& Clone(const SceneObject& original, SceneObject* parent, Vec3 position, Vec3 scale, Vec3 angles) {
  std::unique_ptr<SceneObject> copy = CopyTree(original);
  Place(*copy, position, scale, angles);
  return Objects().Insert(std::move(copy), parent);
}

void SetParent(SceneObject& object, SceneObject* parent, Vec3 position, Vec3 scale, Vec3 angles) {
  // The kept pose is only passing: `Place` overwrites position, rotation and scale.
  object.SetParent(parent, Keep::LocalPose);
  Place(object, position, scale, angles);
}

SceneObject& AddChild(SceneObject* parent, const SceneObject& original) {
  std::unique_ptr<SceneObject> copy = CopyTree(original);
  // Without a parent the copy keeps the original's layer.
  if (parent) copy->layer = parent->layer;
  return Objects().Insert(std::move(copy), parent);
}

void SetLayer(SceneObject& object, std::string_view layerName) {
  const int layer = Objects().LayerNamed(layerName);
  // A negative number means that no layer has this name.
  if (layer >= 0) {
    SetLayer(object, layer);
  } else {
    Log::ErrorOnce("There is no layer '{0}'", layerName);
  }
}

void SetLayer(SceneObject& object, int layer) {
  object.Walk(Inactive::Include, [layer](SceneObject& below) { below.layer = layer; });
}

void SetMeshsVisable(SceneObject& object, bool visible) {
  for (Renderer* renderer : object.FindAllBelow<Renderer>()) renderer->SetEnabled(visible);
}

}  // namespace GameObjectUtil
