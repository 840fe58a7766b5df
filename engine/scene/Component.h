#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>

#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Scheduler.h"

class Collider;
class SceneObject;

// The hooks that the engine looks for among many components. A class that doesn't override one is never asked.
enum class Hook { Step, Frame, LateFrame, Start, TriggerContact, SolidContact, ApplicationPause };

class HookSet {
 public:
  constexpr bool Has(Hook hook) const { return (bits & Bit(hook)) != 0; }
  constexpr void Set(Hook hook, bool on) { bits = on ? bits | Bit(hook) : bits & ~Bit(hook); }

 private:
  static constexpr std::uint8_t Bit(Hook hook) { return 1 << static_cast<int>(hook); }

  std::uint8_t bits = 0;
};

// Behaviour of a scene object. Hooks are public, also in derived classes; one that fails is logged, and the game goes
// on. Constructors and destructors do nothing to the world: they also run for templates, whose hooks never do.
class Component : public Tracked {
 public:
  // Inside Clone or Add, with all authored fields set; of an inactive object, when it first becomes active.
  virtual void OnCreate() {}
  // Whenever it begins to run: enabled, on an object that is active in the hierarchy.
  virtual void OnEnable() {}
  // Once, when a later frame begins, before the three hooks below. Whoever made it has set it up by then.
  virtual void OnStart() {}
  // Before each physics step.
  virtual void OnStep() {}
  virtual void OnFrame() {}
  // After routines, tweens and poses; before the picture.
  virtual void OnLateFrame() {}
  // These three also reach a disabled component, as long as its object is active. Contacts come when they begin.
  virtual void OnTriggerContact(Collider& /*other*/) {}
  virtual void OnSolidContact(Collider& /*other*/) {}
  virtual void OnApplicationPause(bool /*paused*/) {}
  // Whenever it stops running, also before OnDestroy.
  virtual void OnDisable() {}
  // Inside Destroy, if OnCreate has run. References to this component and its object already read as absent.
  virtual void OnDestroy() {}

  SceneObject& Object() const { return *object; }

  bool IsEnabled() const { return enabled; }
  void SetEnabled(bool value);
  // Between OnEnable and OnDisable.
  bool IsRunning() const { return running; }
  bool Overrides(Hook hook) const { return hooks.Has(hook); }

  // Runs it at once up to its first wait. It ends when this component is destroyed or its object becomes inactive, and
  // doesn't begin on such an object.
  RoutineHandle StartRoutine(Routine routine);
  void StopAllRoutines() { routineOwner.reset(); }
  // A delayed call, dropped only when this component is destroyed: `After(Wait::Seconds(2), [this] { Close(); })`.
  RoutineHandle After(Wait wait, std::function<void()> call);

 private:
  friend class SceneObject;
  friend class World;

  // Calls whichever of OnCreate, OnEnable and OnDisable are due.
  void CatchUp();
  void TellDestroyed();
  void Call(const char* hookName, void (Component::*hook)());

  SceneObject* object = nullptr;
  std::unique_ptr<Tracked> routineOwner;
  HookSet hooks;
  HookSet listed;  // in the world's lists
  bool enabled = true;
  bool created = false;
  bool started = false;
  bool running = false;

  DESCRIBE(Component, (), enabled)
};

template <class T>
constexpr HookSet HooksOf() {
  HookSet hooks;
  const auto compare = [&]<class Own, class Plain>(Hook hook, Own, Plain) {
    hooks.Set(hook, !std::is_same_v<Own, Plain>);
  };
  compare(Hook::Step, &T::OnStep, &Component::OnStep);
  compare(Hook::Frame, &T::OnFrame, &Component::OnFrame);
  compare(Hook::LateFrame, &T::OnLateFrame, &Component::OnLateFrame);
  compare(Hook::Start, &T::OnStart, &Component::OnStart);
  compare(Hook::TriggerContact, &T::OnTriggerContact, &Component::OnTriggerContact);
  compare(Hook::SolidContact, &T::OnSolidContact, &Component::OnSolidContact);
  compare(Hook::ApplicationPause, &T::OnApplicationPause, &Component::OnApplicationPause);
  return hooks;
}

// Takes it off its object, which stays, at once. Its memory goes at the end of the frame; a second call does nothing.
void Destroy(Component& component);
