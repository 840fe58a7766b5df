#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Pointees.h"
#include "engine/scene/Component.h"

enum class Inactive { Skip, Include };
enum class Keep { WorldPose, LocalPose };
enum class Space { Own, World };

// A thing in a scene: a name, a pose, components and children. Objects of the world come from `Objects().Create` and
// `Clone`. One that is constructed directly is the root of a template: nothing in its tree is ever active.
// Look-ups give null when there is nothing.
class SceneObject final : public Tracked {
 public:
  explicit SceneObject(std::string name = {});
  ~SceneObject() override;

  std::string name;
  std::string tag;
  int layer = 0;  // 0 to 31

  bool IsActive() const { return active; }  // its own switch
  bool IsActiveInHierarchy() const { return activeInHierarchy; }
  void SetActive(bool value);

  // ---- The tree

  SceneObject* Parent() const { return parent && !parent->isScene ? parent : nullptr; }
  // It becomes the last child; with null, a root of the scene that it is in.
  void SetParent(SceneObject* newParent, Keep keep = Keep::WorldPose);
  // Also true of the object itself.
  bool IsBelow(const SceneObject& ancestor) const;
  // A new, empty one, on this object's layer.
  SceneObject& AddChild(std::string childName);
  // Each is destroyed like any other object.
  void DestroyChildren();

  Pointees<SceneObject> Children() const { return Pointees(children); }
  int ChildCount() const { return static_cast<int>(children.size()); }
  SceneObject* Child(int index) const;
  // By name or path: "arm/hand", "../Boss".
  SceneObject* Child(std::string_view path) const;
  // The first of that name, depth first, inactive ones included.
  SceneObject* Descendant(std::string_view wanted) const;
  int SiblingIndex() const;

  // This object and all below it, parents first, until `visit` gives true; says whether it did. `visit` may also give
  // nothing. It must not change the tree. Skipping leaves out what is switched off below this object.
  template <class Visit>
  bool Walk(Inactive inactive, Visit&& visit) const;

  // ---- Components, found by their class, a base or an interface

  // Its OnCreate has run when this returns, unless the object is inactive.
  template <std::derived_from<Component> T>
  T& Add() {
    return static_cast<T&>(Add(std::make_unique<T>(), HooksOf<T>()));
  }
  Component& Add(std::unique_ptr<Component> component, HookSet hooks);
  template <std::derived_from<Component> T>
  T& FindOrAdd() {
    T* const found = Find<T>();
    return found ? *found : Add<T>();
  }

  Pointees<Component> Components() const { return Pointees(components); }
  template <class T>
  T* Find() const;
  template <class T>
  std::vector<T*> FindAll() const;
  // On this object or below it, depth first.
  template <class T>
  T* FindBelow(Inactive inactive = Inactive::Skip) const;
  template <class T>
  std::vector<T*> FindAllBelow(Inactive inactive = Inactive::Skip) const;
  // On this object or above it.
  template <class T>
  T* FindAbove() const;

  // Calls the described function of that name on every registered component that has one; says whether any had.
  bool Send(std::string_view function, std::string_view argument = {});
  // How the engine delivers contacts and the like: to the components that override the hook, if this object is active.
  void Tell(Hook hook, const std::function<void(Component&)>& call);

  // ---- The pose. Angles are degrees, as in Quat.

  Vec3 LocalPosition() const { return localPosition; }
  Quat LocalRotation() const { return localRotation; }
  Vec3 LocalAngles() const { return localRotation.EulerAngles(); }
  Vec3 LocalScale() const { return localScale; }
  void SetLocalPosition(Vec3 value) { SetLocalPose(value, localRotation); }
  void SetLocalRotation(Quat value) { SetLocalPose(localPosition, value); }
  void SetLocalAngles(Vec3 value) { SetLocalRotation(Quat::Euler(value)); }
  void SetLocalScale(Vec3 value);
  void SetLocalPose(Vec3 position, Quat rotation) {
    localPosition = position;
    localRotation = rotation;
    if (!world.stale) MarkMoved();
  }

  Vec3 Position() const { return WorldPose().matrix.Translation(); }
  Quat Rotation() const { return WorldPose().rotation; }
  Vec3 Angles() const { return Rotation().EulerAngles(); }
  // The product of all scales from here up: exact unless a turned child has an unevenly scaled parent.
  Vec3 Scale() const { return WorldPose().scale; }
  const Mat4& WorldMatrix() const { return WorldPose().matrix; }
  // Differs from an earlier reading when the object, or one above it, has been moved since.
  std::uint32_t PoseVersion() const { return WorldPose().version; }
  void SetPosition(Vec3 value);
  void SetRotation(Quat value);
  void SetAngles(Vec3 value) { SetRotation(Quat::Euler(value)); }
  void SetPose(Vec3 position, Quat rotation);

  Vec3 Forward() const { return Rotation() * Vec3::Forward; }
  Vec3 Right() const { return Rotation() * Vec3::Right; }
  Vec3 Up() const { return Rotation() * Vec3::Up; }
  Vec3 ToWorld(Vec3 localPoint) const { return WorldMatrix().TransformPoint(localPoint); }
  Vec3 ToLocal(Vec3 worldPoint) const;

  // Does nothing for the object's own position.
  void LookAt(Vec3 point, Vec3 up = Vec3::Up);
  void Turn(Quat turn, Space axes = Space::Own);
  void Move(Vec3 offset, Space axes = Space::Own);

 private:
  friend class World;

  // Worked out when it is asked for. When an object's is stale, so are those of all below it.
  struct Pose {
    Mat4 matrix;
    Quat rotation;
    Vec3 scale = Vec3::One;
    std::uint32_t version = 0;
    bool stale = true;
  };

  const Pose& WorldPose() const {
    if (world.stale) UpdateWorldPose();
    return world;
  }
  void UpdateWorldPose() const;
  void MarkMoved();
  void SetWorldPlacement(const Pose& pose);

  // These two only move ownership; UpdateActivity then draws the consequences.
  SceneObject& Adopt(std::unique_ptr<SceneObject> child);
  std::unique_ptr<SceneObject> LeaveParent();
  void UpdateActivity();
  void SpreadActivity(std::vector<Ref<Component>>& affected);
  void End();

  SceneObject* parent = nullptr;
  std::vector<std::unique_ptr<SceneObject>> children;
  std::vector<std::unique_ptr<Component>> components;
  bool active = true;
  bool activeInHierarchy = false;
  bool isScene = false;  // the hidden parent of a scene's roots

  Vec3 localPosition;
  Quat localRotation;
  Vec3 localScale = Vec3::One;
  mutable Pose world;
};

// Ends an object and all below it at once: it has left its parent and all look-ups, references to it read as absent,
// and its hooks have run. The memory goes at the end of the frame, so code may destroy the object that it runs in and
// finish its function. A second call does nothing.
void Destroy(SceneObject& object);
// Does nothing when it is absent. Of a component, only that goes: its object is `component->Object()`.
template <class T>
void Destroy(const Ref<T>& target) {
  if (target) Destroy(*target);
}

template <class Visit>
bool SceneObject::Walk(Inactive inactive, Visit&& visit) const {
  SceneObject& self = const_cast<SceneObject&>(*this);
  if constexpr (std::is_void_v<decltype(visit(self))>) {
    visit(self);
  } else if (visit(self)) {
    return true;
  }
  for (const SceneObject& child : Children()) {
    if ((child.active || inactive == Inactive::Include) && child.Walk(inactive, visit)) return true;
  }
  return false;
}

template <class T>
T* SceneObject::Find() const {
  for (Component& component : Components()) {
    if (T* const found = dynamic_cast<T*>(&component)) return found;
  }
  return nullptr;
}

template <class T>
std::vector<T*> SceneObject::FindAll() const {
  std::vector<T*> all;
  for (Component& component : Components()) {
    if (T* const found = dynamic_cast<T*>(&component)) all.push_back(found);
  }
  return all;
}

template <class T>
T* SceneObject::FindBelow(Inactive inactive) const {
  T* found = nullptr;
  Walk(inactive, [&](const SceneObject& object) { return (found = object.Find<T>()) != nullptr; });
  return found;
}

template <class T>
std::vector<T*> SceneObject::FindAllBelow(Inactive inactive) const {
  std::vector<T*> all;
  Walk(inactive, [&](const SceneObject& object) {
    for (T* const found : object.FindAll<T>()) all.push_back(found);
  });
  return all;
}

template <class T>
T* SceneObject::FindAbove() const {
  T* const found = Find<T>();
  return found || !Parent() ? found : Parent()->FindAbove<T>();
}
