#pragma once

#include "engine/scene/SceneObject.h"

// Which rocket a launcher fires, and from where.
struct MissileSetting {
  Ref<SceneObject> prefab;
  float scale = 1;
  Ref<SceneObject> bornPoint;
};
