/*
 * Finds, creates and announces managers on behalf of the TSingleton template, by way of Objects().
 * Searches walk only what is active; creating puts the manager on a persistent object that is
 * named after its class.
 */
#include "engine/scene/TSingleton.h"

#include "engine/base/Log.h"
#include "engine/base/Type.h"
#include "engine/scene/TreeReader.h"
#include "engine/scene/World.h"

namespace singleton {

Component* Find(Test isWanted) {
  Component* first = nullptr;
  const bool several = Objects().Walk(Inactive::Skip, [&](const SceneObject& object) {
    for (Component& component : object.Components()) {
      if (!isWanted(component)) continue;
      // A second match ends the walk with true; the first one is still the result.
      if (first) return true;
      first = &component;
    }
    return false;
  });
  if (several) Log::Error("too mush_");
  return first;
}

bool Exists(Test isWanted) {
  return Objects().Walk(Inactive::Skip, [&](const SceneObject& object) {
    for (const Component& component : object.Components()) {
      if (isWanted(component)) return true;
    }
    return false;
  });
}

void Create(std::unique_ptr<Component> manager, HookSet hooks) {
  const Component& made = *manager;
  SceneObject& object = Objects().Create(FullClassName(typeid(made)) + "__Singleton");
  object.SetActive(false);  // no hook before the data is read
  Objects().MakePersistent(object);
  // The component must be on its object before the reading, which resolves paths from that object.
  ReadManagerData(object.Add(std::move(manager), hooks));
  object.SetActive(true);
}

void Announce(Component& manager) { manager.Object().Send("OnCreateInstance"); }

bool IsSceneEnding() { return Objects().IsEmptyingScene(); }

}  // namespace singleton
