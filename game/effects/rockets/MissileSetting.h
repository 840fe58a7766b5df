#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

// Which rocket a launcher fires, and from where.
struct MissileSetting {
  Ref<SceneObject> prefab;
  float scale = 1;
  Ref<SceneObject> bornPoint;
  std::vector<Ref<SceneObject>> virtualModelList{};  // the rockets that are seen in the launcher

  DESCRIBE(MissileSetting, (), prefab, scale, bornPoint, virtualModelList)
};
