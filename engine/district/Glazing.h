#pragma once

#include <optional>
#include <vector>

#include "engine/base/Shapes.h"
#include "engine/scene/Component.h"

class Mesh;
class MeshRenderer;

// The windows of the scenery on its object. The scenery itself never changes, so cracks and the room behind are laid
// over one that breaks.
class Glazing : public Component {
 public:
  struct Breakage {
    Vec3 point;  // the middle of what comes down
    Vec3 normal;
    float size = 0;  // metres of glass across that come down
  };

  // Breaks the window that the ray comes to within `length` metres. Of a large pane the first shot takes a piece, and
  // the second one the rest. None if there is no window, or no glass left in it.
  std::optional<Breakage> Break(const Ray& ray, float length);

 private:
  struct Pane {
    Vec3 center;
    Ref<MeshRenderer> rest;
    bool isEmpty = false;
  };

  MeshRenderer& Cover(Mesh pane);

  std::vector<Pane> broken;  // the oldest first
};
