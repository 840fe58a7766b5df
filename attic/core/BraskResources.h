#pragma once

#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/TSingleton.h"

class AsyncPool;

// Shows copies of templates, from a pool for each. A copy is used again once it has been made inactive.
class BraskResources : public TSingleton<BraskResources> {
 public:
  void OnDestroy() override { Delete(); }

  // Null, and a line in the log, without a path or a template. The pose is local.
  SceneObject* Show(const std::string& path);
  SceneObject* Show(const std::string& path, Vec3 position, Quat rotation = {});
  SceneObject* Show(const std::string& path, SceneObject* parent, Vec3 position, Quat rotation, Vec3 scale);

  // Both forget all pools. The first leaves their copies in the scene.
  void Clear();
  void Delete();

 private:
  OrderedMap<std::string, Ref<AsyncPool>> poolDic;

  DESCRIBE(BraskResources, (Component))
};
