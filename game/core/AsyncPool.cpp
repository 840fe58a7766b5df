/*
 * Lends out copies of one template and makes a new one when none is free. Activity is the only
 * mark of use: until the caller activates a copy, GetObject may give the same one again. The first
 * successful copy sets isLoaded, after which CreateObjectAsync works at once instead of going
 * through LoadTemplate.
 */
#include "game/core/AsyncPool.h"

#include "engine/scene/Template.h"
#include "engine/scene/World.h"

AsyncPool& AsyncPool::Init(SceneObject* owner, std::string name, std::string prefabPath, int count) {
  AsyncPool& pool = (owner ? owner->AddChild(std::move(name)) : Objects().Create(std::move(name))).Add<AsyncPool>();
  pool.prefabPath = std::move(prefabPath);
  for (int made = 0; made < count; ++made) pool.Grow();
  return pool;
}

SceneObject* AsyncPool::GetObject() {
  for (const Ref<SceneObject>& copy : objects) {
    // A copy destroyed elsewhere leaves an empty reference in the list, which is passed over.
    if (copy && !copy->IsActive()) return &*copy;
  }
  return Grow();
}

void AsyncPool::CreateObjectAsync(Vec3 position, Quat rotation, std::function<void(SceneObject&)> callback) {
  // Captures by value, because the place and the callback must outlast this call while the
  // template loads.
  const auto create = [=, this] {
    SceneObject* const copy = GetObject();
    if (!copy) return;
    copy->SetPose(position, rotation);
    copy->SetActive(true);
    if (callback) callback(*copy);
  };
  if (isLoaded) return create();
  StartRoutine(LoadTemplate(create));
}

Routine AsyncPool::LoadTemplate(std::function<void()> loaded) {
  const auto request = Resources().LoadAsync<Template>(prefabPath);
  while (!request->IsDone()) co_await Wait::NextFrame();
  if (request->asset) loaded();
}

void AsyncPool::Clear() {
  objects.clear();
  isLoaded = false;
}

void AsyncPool::Delete() {
  for (const Ref<SceneObject>& copy : objects) Destroy(copy);
  Destroy(Object());
}

SceneObject* AsyncPool::Grow() {
  SceneObject* const copy = CloneTemplate(prefabPath, &Object());
  if (!copy) return nullptr;
  isLoaded = true;
  // Switched off before it is listed, so that it counts as free.
  copy->SetActive(false);
  objects.emplace_back(copy);
  return copy;
}
