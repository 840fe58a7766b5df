#pragma once

#include <memory>
#include <mutex>
#include <typeinfo>

#include "engine/scene/Component.h"

// What TSingleton needs of the world, so that a manager's header needn't include it.
namespace singleton {

using Test = bool (*)(const Component& component);

// Of the active objects' components. Find gives the first, or null, and complains when there are several.
Component* Find(Test isWanted);
bool Exists(Test isWanted);
// On a new persistent object, with its data from content/managers.
void Create(std::unique_ptr<Component> manager, HookSet hooks);
void Announce(Component& manager);
bool IsSceneEnding();

}  // namespace singleton

// The base of every manager: `class ItemManager : public TSingleton<ItemManager>`. The one instance is an object of a
// scene, or is made when it is first asked for and then outlives all scenes.
template <class T>
class TSingleton : public Component {
 public:
  // May be asked from the manager's own creation hook, and before that hook has run.
  static T& Instance() {
    const std::scoped_lock guard(lock);
    // Destruction hooks still reach a manager that went just before them with their scene, and don't make a new one.
    if (instance || (instance.Reach() && singleton::IsSceneEnding())) return *instance;

    instance = static_cast<T*>(singleton::Find(IsOne));
    if (!instance) {
      auto made = std::make_unique<T>();
      instance = made.get();
      singleton::Create(std::move(made), HooksOf<T>());
    }
    singleton::Announce(*instance);
    return *instance;
  }

  // Creates nothing.
  static bool HasInstance() { return instance || singleton::Exists(IsOne); }

 private:
  static bool IsOne(const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; }

  inline static Ref<T> instance;
  inline static std::recursive_mutex lock;
};
