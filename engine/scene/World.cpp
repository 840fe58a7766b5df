/*
 * Owns the scenes and drives the components in them. Each scene is a hidden object whose children
 * are its roots; kActive is the one that new objects join by default, and added scenes follow it.
 * Enlist puts a component on the waiting list, RunStarts moves it on to the lists of its repeated
 * hooks, and Run calls those. Destroying takes things out of the tree at once but only parks their
 * memory, which FreeDestroyed releases, so that must not run while a hook is still on the stack.
 */
#include "engine/scene/World.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace {

struct RepeatedCall {
  const char* name;
  void (Component::*hook)();
};

// In the order of Hook.
constexpr std::array<RepeatedCall, 3> kRepeatedCalls = {
    {{"OnStep", &Component::OnStep}, {"OnFrame", &Component::OnFrame}, {"OnLateFrame", &Component::OnLateFrame}}};

}  // namespace

World::World(const LayerNames& layerNames) : layerNames(layerNames) {
  while (scenes.size() <= kActive) {
    SceneObject& scene = *scenes.emplace_back(std::make_unique<SceneObject>());
    scene.isScene = scene.activeInHierarchy = true;
  }
}

World::~World() { Close(); }

SceneObject& World::Create(std::string name, SceneObject* parent) {
  return (parent ? *parent : *scenes[kActive]).AddChild(std::move(name));
}

SceneObject& World::Insert(std::unique_ptr<SceneObject> tree, SceneObject* parent) {
  SceneObject& inserted = (parent ? *parent : *scenes[kActive]).Adopt(std::move(tree));
  inserted.UpdateActivity();
  return inserted;
}

void World::MakePersistent(SceneObject& object) {
  SceneObject& persistent = *scenes[kPersistent];
  // An object deeper in the persistent scene is moved as well and becomes a root there.
  if (object.parent != &persistent) object.SetParent(&persistent);
}

void World::Destroy(SceneObject& object) {
  if (object.IsDestroyed()) return;
  // Only a tree outside the world, or a scene itself, has no parent.
  if (!object.parent) {
    Log::Error("The template '{0}' can't be destroyed", object.name);
    return;
  }
  // A copy, because leaving the parent changes what the world pose is worked out from. It is put
  // back below, so that the destruction hooks still find the object where it was.
  const SceneObject::Pose pose = object.WorldPose();
  destroyedObjects.push_back(object.LeaveParent());
  object.SetWorldPlacement(pose);
  object.End();
}

void World::Destroy(Component& component) {
  if (component.IsDestroyed()) return;
  std::vector<std::unique_ptr<Component>>& siblings = component.object->components;
  const auto place = std::ranges::find(siblings, &component, &std::unique_ptr<Component>::get);
  destroyedComponents.push_back(std::move(*place));
  // Off the list before its life ends, so that hooks which search the object no longer find it.
  siblings.erase(place);
  component.EndLife();
  component.TellDestroyed();
}

SceneObject* World::FindObject(std::string_view name, Inactive inactive) const {
  SceneObject* found = nullptr;
  Walk(inactive, [&](SceneObject& object) {
    if (object.name == name) found = &object;
    return found != nullptr;
  });
  return found;
}

int World::LayerNamed(std::string_view name) const {
  const auto found = std::ranges::find(layerNames, name);
  // Without the check, an empty name would match a layer that has no name.
  return name.empty() || found == layerNames.end() ? -1 : static_cast<int>(found - layerNames.begin());
}

void World::ReplaceScenes(std::unique_ptr<SceneObject> scene) {
  while (scenes.size() > kActive + 1) RemoveScene(std::string(scenes.back()->name));
  // The old scene is emptied while it is still in its place, so objects that its hooks create have
  // a scene to join and are destroyed with it.
  Empty(*scenes[kActive]);
  destroyedObjects.push_back(std::exchange(scenes[kActive], std::move(scene)));
  Open(*scenes[kActive]);
}

void World::AddScene(std::unique_ptr<SceneObject> scene) { Open(*scenes.emplace_back(std::move(scene))); }

bool World::RemoveScene(std::string_view name) {
  // The search starts after kActive, so the active scene can't be removed by name.
  const auto found = std::ranges::find(scenes.begin() + kActive + 1, scenes.end(), name, &SceneObject::name);
  if (found == scenes.end()) return false;
  // The reference is to the scene object, not to its slot, so it stays valid when hooks destroy
  // more and the list grows.
  SceneObject& scene = *destroyedObjects.emplace_back(std::move(*found));
  scenes.erase(found);
  Empty(scene);
  return true;
}

void World::RunStarts() {
  VisitSafely(
      [this](std::vector<Ref<Component>>& due) {
        due.insert(due.end(), unstarted.begin(), unstarted.end());
        unstarted.clear();
      },
      [this](Component& component) {
        // Cleared even if the component isn't running, so that Enlist can put it on the waiting
        // list again later.
        component.listed.Set(Hook::Start, false);
        if (!component.running) return;
        // Set before Enlist, which would otherwise put the component back among the unstarted.
        // Joining the other lists only now keeps OnStep and the frame hooks from coming before
        // OnStart.
        component.started = true;
        if (component.hooks.Has(Hook::Start)) component.Call("OnStart", &Component::OnStart);
        Enlist(component);
      });
}

// Components that have stopped running leave the list here, in passing. Those that join meanwhile wait for next time.
void World::Run(Hook hook) {
  std::vector<Ref<Component>>& list = hookLists.at(static_cast<std::size_t>(hook));
  const RepeatedCall& call = kRepeatedCalls[static_cast<std::size_t>(hook)];
  // Fixed before the first call, since hooks may append to the list. The loop uses indices for the
  // same reason: growth would invalidate iterators.
  const auto count = std::ssize(list);
  std::ptrdiff_t kept = 0;
  for (std::ptrdiff_t i = 0; i < count; ++i) {
    Component* const component = list[i].Get();
    if (!component) continue;
    if (component->running) {
      list[kept++] = list[i];
      component->Call(call.name, call.hook);
    } else {
      component->listed.Set(hook, false);
    }
  }
  // Closes the gap and keeps the newcomers: if B of A, B, C has stopped and D joined meanwhile,
  // the list is A, C, C, D, and erasing from 2 up to 3 leaves A, C, D.
  list.erase(list.begin() + kept, list.begin() + count);
}

void World::TellApplicationPause(bool paused) {
  std::vector<Ref<SceneObject>> objects;
  // Collected first, because hooks may change the tree and a walk doesn't allow that.
  Walk(Inactive::Skip, [&](SceneObject& object) { objects.emplace_back(&object); });
  for (const Ref<SceneObject>& object : objects) {
    object->Tell(Hook::ApplicationPause, [paused](Component& component) { component.OnApplicationPause(paused); });
  }
}

void World::FreeDestroyed() {
  while (!destroyedObjects.empty() || !destroyedComponents.empty()) {
    // Whatever was hung on a destroyed object since goes with it, and is told.
    for (std::size_t i = 0; i < destroyedObjects.size(); ++i) destroyedObjects[i]->End();
    // Destructors may destroy further objects, which then start new lists.
    const auto objects = std::exchange(destroyedObjects, {});
    // Both lists are freed at the end of each pass, and the outer loop goes on until destructors
    // add nothing more.
    const auto components = std::exchange(destroyedComponents, {});
  }
}

void World::Close() {
  const auto holdsObjects = [](const std::unique_ptr<SceneObject>& scene) { return scene->ChildCount() > 0; };
  // Hooks of one scene may create objects in another that is already empty, so the round is
  // repeated until none holds any.
  while (std::ranges::any_of(scenes, holdsObjects)) {
    for (std::size_t i = scenes.size(); i-- > 0;) Empty(*scenes[i]);
  }
  FreeDestroyed();
}

void World::Enlist(Component& component) {
  const auto join = [&](Hook hook, std::vector<Ref<Component>>& list) {
    // Keeps a component from being listed twice, which would call its hook twice in a run.
    if (component.listed.Has(hook)) return;
    component.listed.Set(hook, true);
    list.emplace_back(&component);
  };
  if (!component.started) {
    join(Hook::Start, unstarted);
    return;
  }
  for (const Hook hook : kRepeatedHooks) {
    if (component.hooks.Has(hook)) join(hook, hookLists[static_cast<std::size_t>(hook)]);
  }
}

// What is taken off a destroyed object goes to the active scene.
SceneObject& World::SceneOf(const SceneObject& object) const {
  const auto found = std::ranges::find_if(scenes, [&](const auto& scene) { return object.IsBelow(*scene); });
  return found == scenes.end() ? *scenes[kActive] : **found;
}

void World::Open(SceneObject& scene) {
  // Set first, so that the roots already have no Parent() when activity spreads to them.
  scene.isScene = true;
  scene.UpdateActivity();
}

// Destruction hooks may leave further objects behind.
void World::Empty(SceneObject& scene) {
  // A count, not a flag, because a destruction hook may remove another scene and so nest these
  // calls.
  ++scenesBeingEmptied;
  while (scene.ChildCount() > 0) scene.DestroyChildren();
  --scenesBeingEmptied;
}
