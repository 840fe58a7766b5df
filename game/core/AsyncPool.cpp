#include "game/core/AsyncPool.h"

#include "engine/scene/Template.h"

AsyncPool& AsyncPool::Init(SceneObject& owner, std::string name, std::string prefabPath, int count) {
  AsyncPool& pool = owner.AddChild(std::move(name)).Add<AsyncPool>();
  pool.prefabPath = std::move(prefabPath);
  for (int made = 0; made < count; ++made) pool.Grow();
  return pool;
}

SceneObject* AsyncPool::GetObject() {
  for (const Ref<SceneObject>& copy : objects) {
    if (copy && !copy->IsActive()) return &*copy;
  }
  return Grow();
}

SceneObject* AsyncPool::Grow() {
  SceneObject* const copy = CloneTemplate(prefabPath, &Object());
  if (!copy) return nullptr;
  copy->SetActive(false);
  objects.emplace_back(copy);
  return copy;
}
