#pragma once

#include <functional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"

class Camera;
class SceneObject;

namespace ui {

class Object;

// Keeps objects of windows over points of the world. They move after all late hooks, so they never trail the camera.
// A marker's pivot stands on its point; it is hidden while that is behind the camera, and stays on the last point
// when its target is destroyed.
class Markers {
 public:
  using CameraSource = std::function<const Camera*()>;

  // Which camera the player looks through; null hides all markers.
  void SetCamera(CameraSource source) { camera = std::move(source); }
  const Camera* View() const { return camera ? camera() : nullptr; }
  // While that circle is on show, the player looks through it, and markers outside it are hidden.
  void SetLens(Object& circle) { lens = &circle; }
  // Null while it isn't on show.
  Object* ShownLens() const;
  // `offset` is in metres of the world. Replaces what the marker followed before.
  void Follow(Object& marker, SceneObject& target, Vec3 offset = {});
  void Pin(Object& marker, Vec3 point);
  void Release(Object& marker);

  void Update();

 private:
  struct Entry {
    Ref<Object> marker;
    Ref<SceneObject> target;
    Vec3 offset;
    Vec3 point;
  };

  void Add(const Entry& entry);
  void Move(Entry entry, const Camera* view) const;
  bool IsInLens(Vec2 rootPoint) const;

  CameraSource camera;
  Ref<Object> lens;
  std::vector<Entry> entries;
};

}  // namespace ui
