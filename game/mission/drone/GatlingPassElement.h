#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

// The gatling's task is done when the targets of all its elements are dead.
struct GatlingPassElement {
  std::vector<Ref<SceneObject>> Targets;

  DESCRIBE(GatlingPassElement, (), Targets)
};
