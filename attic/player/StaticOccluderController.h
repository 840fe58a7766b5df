#pragma once

#include "engine/render/Outline.h"
#include "engine/scene/SceneObject.h"

// Lets its object hide the outlines of what is behind it.
class StaticOccluderController : public Component {
 public:
  void OnCreate() override { Object().FindOrAdd<Outline>().occluder = true; }

  DESCRIBE(StaticOccluderController, (Component))
};
