#include "engine/scene/TSingleton.h"

#include "engine/base/Log.h"
#include "engine/base/Type.h"
#include "engine/scene/TreeReader.h"
#include "engine/scene/World.h"

namespace singleton {

Component* Find(Test isWanted, bool complainOfSeveral) {
  std::vector<Component*> found = Objects().FindAll<Component>();
  std::erase_if(found, [&](const Component* component) { return !isWanted(*component); });
  if (complainOfSeveral && found.size() > 1) Log::Error("too mush_");
  return found.empty() ? nullptr : found.front();
}

void Create(std::unique_ptr<Component> manager, HookSet hooks) {
  const Component& made = *manager;
  SceneObject& object = Objects().Create(FullClassName(typeid(made)) + "__Singleton");
  object.SetActive(false);  // no hook before the data is read
  Objects().MakePersistent(object);
  ReadManagerData(object.Add(std::move(manager), hooks));
  object.SetActive(true);
}

void Announce(Component& manager) { manager.Object().Send("OnCreateInstance"); }

bool IsWorldClosing() { return Objects().IsClosing(); }

}  // namespace singleton
