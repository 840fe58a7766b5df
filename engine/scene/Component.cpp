/*
 * Drives a component through its life. Changes of its switch, its object or its existence all end
 * in CatchUp, which compares what has been announced with what is true now and calls the hooks
 * that are due.
 */
#include "engine/scene/Component.h"

#include "engine/base/Log.h"
#include "engine/base/Type.h"
#include "engine/scene/World.h"

void Component::SetEnabled(bool value) {
  enabled = value;
  // Before OnCreate only the flag is stored; the first CatchUp on an active object reads it.
  if (created) CatchUp();
}

RoutineHandle Component::StartRoutine(Routine routine) {
  if (IsDestroyed()) return {};
  if (!object->IsActiveInHierarchy()) {
    Log::Warning("{0} can't start a routine: '{1}' is inactive", ClassName(typeid(*this)), object->name);
    return {};
  }
  // Routines have an owner of their own, so that StopAllRoutines can end them by dropping it while
  // calls made with After live on.
  if (!routineOwner) routineOwner = std::make_unique<Tracked>();
  return Schedule().Start(*routineOwner, std::move(routine));
}

RoutineHandle Component::After(Wait wait, std::function<void()> call) {
  return Schedule().After(*this, std::move(wait), std::move(call));
}

// Any hook may switch or destroy this component, so each step looks at the state afresh.
void Component::CatchUp() {
  const auto isPresent = [this] { return !IsDestroyed() && object->IsActiveInHierarchy(); };
  if (isPresent() && !std::exchange(created, true)) Call("OnCreate", &Component::OnCreate);
  if (!isPresent()) StopAllRoutines();
  if (running == (enabled && isPresent())) return;
  // Flipped before the hook, so that a nested CatchUp doesn't announce the same change twice.
  running = !running;
  if (running) {
    Objects().Enlist(*this);
    Call("OnEnable", &Component::OnEnable);
  } else {
    Call("OnDisable", &Component::OnDisable);
  }
}

void Component::TellDestroyed() {
  // The component already reads as destroyed here, so this stops its routines and calls OnDisable
  // if it was running, ahead of OnDestroy.
  CatchUp();
  if (std::exchange(created, false)) Call("OnDestroy", &Component::OnDestroy);
}

void Component::Call(const char* hookName, void (Component::*hook)()) {
  try {
    (this->*hook)();
  } catch (const std::exception& error) {
    Log::ErrorOnce("{0}::{1} of '{2}' failed: {3}", ClassName(typeid(*this)), hookName, object->name, error.what());
  }
}

void Destroy(Component& component) { Objects().Destroy(component); }
