#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Service.h"
#include "engine/scene/LayerMask.h"
#include "engine/scene/SceneObject.h"

// By layer; empty for those without a name.
using LayerNames = std::array<std::string_view, LayerMask::kLayers>;

// All objects of the running game, in their scenes, and the lists from which their hooks are called.
class World : public Service<World> {
 public:
  explicit World(const LayerNames& layerNames = {});
  ~World() override;

  // A new, empty object; without a parent it is a root of the active scene.
  SceneObject& Create(std::string name, SceneObject* parent = nullptr);
  // Brings a tree that was built apart into the world. Its creation hooks run inside the call, parents first.
  SceneObject& Insert(std::unique_ptr<SceneObject> tree, SceneObject* parent = nullptr);
  // It becomes a root that outlives every scene, with all below it.
  void MakePersistent(SceneObject& object);
  void Destroy(SceneObject& object);
  void Destroy(Component& component);

  // In all scenes, the persistent objects first.
  SceneObject* FindObject(std::string_view name, Inactive inactive = Inactive::Skip) const;
  template <class T>
  std::vector<T*> FindAll(Inactive inactive = Inactive::Skip) const;
  // As SceneObject::Walk, over all objects.
  template <class Visit>
  bool Walk(Inactive inactive, Visit&& visit) const;
  // -1 for an unknown name.
  int LayerNamed(std::string_view name) const;

  // ---- For SceneLoader. A scene is a hidden object of its name, whose children are the roots.

  const std::string& ActiveSceneName() const { return scenes[kActive]->name; }
  void ReplaceScenes(std::unique_ptr<SceneObject> scene);
  void AddScene(std::unique_ptr<SceneObject> scene);
  // Of those that were added; says whether there was one.
  bool RemoveScene(std::string_view name);

  // ---- For the engine's frame

  void RunStarts();
  // Hook::Step, Hook::Frame or Hook::LateFrame.
  void Run(Hook hook);
  void TellApplicationPause(bool paused);
  void FreeDestroyed();
  // Destroys everything, the persistent objects last.
  void Close();
  // Inside the destruction of a whole scene.
  bool IsEmptyingScene() const { return scenesBeingEmptied > 0; }

 private:
  friend class Component;
  friend class SceneObject;

  static constexpr std::size_t kPersistent = 0, kActive = 1;
  static constexpr std::array kRepeatedHooks = {Hook::Step, Hook::Frame, Hook::LateFrame};

  void Enlist(Component& component);
  SceneObject& SceneOf(const SceneObject& object) const;
  static void Open(SceneObject& scene);
  void Empty(SceneObject& scene);

  // Visits the components that `collect` appends, as far as they are still alive at their turn. It may be entered again
  // from a visit, and allocates nothing once the stack has grown.
  template <class Collect, class Visit>
  void VisitSafely(Collect collect, Visit visit) {
    const std::size_t first = visitStack.size();
    collect(visitStack);
    for (std::size_t i = first, end = visitStack.size(); i < end; ++i) {
      if (Component* const component = visitStack[i].Get()) visit(*component);
    }
    visitStack.resize(first);
  }

  LayerNames layerNames;
  std::vector<std::unique_ptr<SceneObject>> scenes;  // the persistent one, the active one, those beside it
  std::array<std::vector<Ref<Component>>, kRepeatedHooks.size()> hookLists;
  std::vector<Ref<Component>> unstarted;
  std::vector<Ref<Component>> visitStack;
  std::vector<std::unique_ptr<SceneObject>> destroyedObjects;
  std::vector<std::unique_ptr<Component>> destroyedComponents;
  int scenesBeingEmptied = 0;
};

inline World& Objects() { return World::Current(); }

template <class T>
std::vector<T*> World::FindAll(Inactive inactive) const {
  std::vector<T*> all;
  Walk(inactive, [&](const SceneObject& object) {
    for (T* const found : object.FindAll<T>()) all.push_back(found);
  });
  return all;
}

template <class Visit>
bool World::Walk(Inactive inactive, Visit&& visit) const {
  for (const SceneObject& scene : Pointees(scenes)) {
    for (const SceneObject& root : scene.Children()) {
      if ((root.IsActive() || inactive == Inactive::Include) && root.Walk(inactive, visit)) return true;
    }
  }
  return false;
}
