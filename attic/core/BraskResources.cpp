/*
 * Keeps one pool per path, made on first use. The longer forms of `Show` build on the shortest: it
 * fetches and activates a copy, and they then pose, attach and scale it, each passing a null on to
 * its caller.
 */
#include "attic/core/BraskResources.h"

#include "attic/core/BraskLog.h"
#include "engine/scene/World.h"
#include "game/core/AsyncPool.h"

SceneObject* BraskResources::Show(const std::string& path) {
  if (path.empty()) {
    BraskLog::Log("特效路径不能为空");
    return nullptr;
  }
  // A pool belongs to the scene, and goes with it.
  Ref<AsyncPool>& pool = poolDic[path];
  // The entry may outlast its pool, so an empty reference is filled anew under the same path.
  if (!pool) pool = &AsyncPool::Init(nullptr, path + "_Parent", path, 0);
  SceneObject* const copy = pool->GetObject();
  if (copy) copy->SetActive(true);
  return copy;
}

SceneObject* BraskResources::Show(const std::string& path, Vec3 position, Quat rotation) {
  SceneObject* const copy = Show(path);
  if (copy) copy->SetLocalPose(position, rotation);
  return copy;
}

SceneObject* BraskResources::Show(const std::string& path, SceneObject* parent, Vec3 position, Quat rotation,
                                  Vec3 scale) {
  SceneObject* const copy = Show(path, position, rotation);
  if (!copy) return nullptr;
  // The pose was set before, and keeping it makes those numbers count from the new parent.
  copy->SetParent(parent, Keep::LocalPose);
  copy->SetLocalScale(scale);
  return copy;
}

void BraskResources::Clear() { poolDic = {}; }

void BraskResources::Delete() {
  for (const auto& [path, pool] : poolDic) {
    if (pool) pool->Delete();
  }
  Clear();
}
