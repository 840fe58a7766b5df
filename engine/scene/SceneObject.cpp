/*
 * Keeps the tree of scene objects: each object owns its children and components, and parent
 * pointers lead back up. Whether an object is active in the hierarchy is stored, not worked out on
 * demand, so changes of switch or parent go through UpdateActivity, which corrects the flags below
 * and then lets the components catch up. Hooks may change the tree in the midst of this, which is
 * why loops that call them work on lists of Refs.
 */
#include "engine/scene/SceneObject.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/World.h"

namespace {

// For loops whose calls may change the list.
template <class T>
std::vector<Ref<T>> Snapshot(const std::vector<std::unique_ptr<T>>& list) {
  std::vector<Ref<T>> snapshot;
  snapshot.reserve(list.size());
  for (const std::unique_ptr<T>& item : list) snapshot.emplace_back(item.get());
  return snapshot;
}

}  // namespace

SceneObject::SceneObject(std::string name) : name(std::move(name)) {}

SceneObject::~SceneObject() = default;

void SceneObject::SetActive(bool value) {
  active = value;
  UpdateActivity();
}

void SceneObject::SetParent(SceneObject* newParent, Keep keep) {
  // An object without a parent, such as the root of a detached tree, can't be moved this way. A
  // null newParent means the scene that the object is in.
  if (IsDestroyed() || !parent || newParent == Parent()) return;
  // IsBelow counts the object itself, so this also refuses to make it its own parent. Either would
  // have the tree own itself.
  if (newParent && newParent->IsBelow(*this)) {
    Log::Error("'{0}' can't become a child of '{1}', which is below it", name, newParent->name);
    return;
  }
  // Taken before the move: afterwards the same local pose is measured from another parent.
  const Pose before = WorldPose();
  SceneObject& owner = newParent ? *newParent : Objects().SceneOf(*this);
  owner.Adopt(LeaveParent());
  if (keep == Keep::WorldPose) SetWorldPlacement(before);
  UpdateActivity();
}

bool SceneObject::IsBelow(const SceneObject& ancestor) const {
  return this == &ancestor || (parent && parent->IsBelow(ancestor));
}

SceneObject& SceneObject::AddChild(std::string childName) {
  SceneObject& child = Adopt(std::make_unique<SceneObject>(std::move(childName)));
  child.layer = layer;
  // Copied directly, without UpdateActivity: a new child has no components or children to tell.
  child.activeInHierarchy = activeInHierarchy;
  return child;
}

void SceneObject::DestroyChildren() {
  const std::vector<Ref<SceneObject>> doomed = Snapshot(children);
  // From the end, where leaving the list costs least.
  for (auto child = doomed.rbegin(); child != doomed.rend(); ++child) {
    // The hooks of a child destroyed earlier in this loop may have destroyed this one or moved it
    // elsewhere; a moved one is spared.
    if (*child && (*child)->parent == this) Destroy(*child);
  }
}

SceneObject* SceneObject::Child(int index) const {
  return index >= 0 && index < ChildCount() ? children[index].get() : nullptr;
}

SceneObject* SceneObject::Child(std::string_view path) const {
  const std::size_t slash = path.find('/');
  const std::string_view step = path.substr(0, slash);
  const auto follow = [&](SceneObject* next) {
    return next && slash != std::string_view::npos ? next->Child(path.substr(slash + 1)) : next;
  };
  if (step == ".") return follow(const_cast<SceneObject*>(this));
  if (step == "..") return follow(parent);
  for (SceneObject& child : Children()) {
    // The search goes on when a child of the right name leads nowhere: with two children called
    // "Arm", "Arm/Hand" finds the Hand of the second if the first has none.
    if (SceneObject* const found = child.name == step ? follow(&child) : nullptr) return found;
  }
  return nullptr;
}

SceneObject* SceneObject::Descendant(std::string_view wanted) const {
  SceneObject* found = nullptr;
  Walk(Inactive::Include, [&](SceneObject& object) {
    if (&object != this && object.name == wanted) found = &object;
    return found != nullptr;
  });
  return found;
}

int SceneObject::SiblingIndex() const {
  // Searched from the end, so the last child is found at once. Index 0 is what remains and isn't
  // compared; without a parent the answer is 0 too.
  int index = parent ? parent->ChildCount() - 1 : 0;
  while (index > 0 && parent->children[index].get() != this) --index;
  return index;
}

Component& SceneObject::Add(std::unique_ptr<Component> component, HookSet hooks) {
  Component& added = *components.emplace_back(std::move(component));
  added.object = this;
  added.hooks = hooks;
  // On an active object OnCreate and OnEnable run in here, so the object and the hooks have to be
  // set before.
  added.CatchUp();
  return added;
}

bool SceneObject::Send(std::string_view function, std::string_view argument) {
  bool received = false;
  for (const Ref<Component>& component : Snapshot(components)) {
    if (!component) continue;
    const Component& receiver = *component;
    const ClassRegistry::Entry* const entry = Classes().Find(typeid(receiver));
    const RecordType::Function* const described = entry ? entry->type->FindFunction(function) : nullptr;
    if (!described) continue;
    // Set before the call: a function that refuses the text or fails still counts as found, and
    // the sender isn't told that nobody receives it.
    received = true;
    Guarded(function, [&] {
      if (!described->call(dynamic_cast<void*>(component.Get()), argument)) {
        Log::ErrorOnce("{0}::{1} can't take '{2}'", entry->type->name, function, argument);
      }
    });
  }
  return received;
}

void SceneObject::Tell(Hook hook, const std::function<void(Component&)>& call) {
  // Whether the component is enabled isn't asked, so disabled ones are told as well.
  const auto listens = [hook](const auto& component) { return component->created && component->hooks.Has(hook); };
  if (std::ranges::none_of(components, listens)) return;
  Objects().VisitSafely(
      [&](std::vector<Ref<Component>>& listeners) {
        for (const std::unique_ptr<Component>& component : components) {
          if (listens(component)) listeners.emplace_back(component.get());
        }
      },
      [&](Component& component) {
        // Asked again for each listener, since the one before may have switched the object off.
        if (activeInHierarchy) Guarded(name, [&] { call(component); });
      });
}

SceneObject& SceneObject::Adopt(std::unique_ptr<SceneObject> child) {
  child->parent = this;
  child->MarkMoved();
  return *children.emplace_back(std::move(child));
}

std::unique_ptr<SceneObject> SceneObject::LeaveParent() {
  const auto place = parent->children.begin() + SiblingIndex();
  // Ownership goes to the caller, who must pass it to Adopt or keep it; dropping it deletes the
  // object.
  std::unique_ptr<SceneObject> self = std::move(*place);
  parent->children.erase(place);
  parent = nullptr;
  MarkMoved();
  return self;
}

// All flags are right before the first hook runs, and hooks may change the tree as they like.
void SceneObject::UpdateActivity() {
  // An object is active in the hierarchy if it is switched on, not destroyed, and its parent is
  // active; a scene's root needs no parent. A switch below an inactive parent therefore changes
  // nothing here.
  if (activeInHierarchy == (active && !IsDestroyed() && (isScene || (parent && parent->activeInHierarchy)))) return;
  Objects().VisitSafely([this](std::vector<Ref<Component>>& affected) { SpreadActivity(affected); },
                        [](Component& component) { component.CatchUp(); });
}

void SceneObject::SpreadActivity(std::vector<Ref<Component>>& affected) {
  // Flips without asking, so it may be called only where the flag is known to be wrong.
  activeInHierarchy = !activeInHierarchy;
  for (Component& component : Components()) affected.emplace_back(&component);
  for (SceneObject& child : Children()) {
    // Passes over branches whose flag is right already: when the parent wakes, a child that is
    // switched off stays inactive, and nothing below it is visited.
    if (child.activeInHierarchy != (child.active && activeInHierarchy)) child.SpreadActivity(affected);
  }
}

// Parents are told first, while their children are still alive and can be taken elsewhere.
void SceneObject::End() {
  EndLife();
  activeInHierarchy = false;
  // All components read as destroyed before the first OnDestroy runs, so no hook finds a sibling
  // that is about to go.
  for (Component& component : Components()) component.EndLife();
  // Counted by index, because a hook may add a component and the list may move in memory.
  for (std::size_t i = 0; i < components.size(); ++i) components[i]->TellDestroyed();
  for (const Ref<SceneObject>& child : Snapshot(children)) {
    // A child that a hook has given to another parent lives on.
    if (child->parent == this) child->End();
  }
}

void Destroy(SceneObject& object) { Objects().Destroy(object); }
