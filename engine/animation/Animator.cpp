/*
 * Plays the states of a controller on the bones below its object. Play hands a request to the
 * StateMachine, Update moves that machine on and lets the blender show its clip, and Machine()
 * makes a new one whenever the controller or the clips have changed. OnEnable enlists the animator
 * for its updates.
 */
#include "engine/animation/Animator.h"

#include "engine/animation/AnimationWorld.h"
#include "engine/scene/SceneObject.h"

bool Animator::Play(std::string_view stateName, float normalizedTime) {
  const AnimatorState* const state = Machine() ? controller->Find(stateName) : nullptr;
  if (state) machine->Request(*state, normalizedTime);
  return state != nullptr;
}

// The machine isn't touched here; the next call of Machine() notices the change.
void Animator::UseControllerOf(const Animator& other) {
  controller = other.controller;
  clips = other.clips;
}

// Looks at the machine as it is and makes none, so the name is empty before the first one exists.
std::string_view Animator::StateName() const {
  return machine && machine->State() ? machine->State()->name : std::string_view();
}

std::string_view Animator::ClipName() const {
  return machine && machine->Playing().clip ? machine->Playing().clip->Name() : std::string_view();
}

float Animator::NormalizedTime() const { return machine ? machine->Playing().Passes() : 0; }

SceneObject* Animator::Bone(std::string_view name) const { return Object().Descendant(name); }

void Animator::Update(float seconds) {
  // A listener may replace the controller: the machine that is calling it lives to the end of this update.
  const std::shared_ptr<StateMachine> running = Machine();
  if (!running) return;
  // A negative speed counts as 0: time doesn't run backwards.
  const float passed = seconds * Clamp(speed, 0, kHighestSpeed);
  running->Advance(passed);
  // Listeners called by Advance may have destroyed or disabled this animator, or replaced its
  // machine, and then the old pose must not be shown.
  if (IsDestroyed() || !IsEnabled() || running != machine) return;

  // A fade begins once for each change of the count: from 1 to 2 starts it, and 2 in the next
  // frame doesn't.
  if (std::exchange(shownEntries, running->Entries()) != running->Entries()) blender.BeginFade(running->FadeSeconds());
  blender.Show(running->Playing(), passed);
}

void Animator::OnEnable() {
  blender.Invalidate();
  Animation().Enlist(*this);
}

const std::shared_ptr<StateMachine>& Animator::Machine() {
  // The controller's own clips go before those of the animator.
  const std::shared_ptr<ClipSet>& played = controller && controller->clips ? controller->clips : clips;
  // Having no machine is right only as long as there is no controller.
  const bool isCurrent = machine ? machine->Plays(controller.get(), played.get()) : !controller;
  if (!isCurrent) {
    machine = controller ? std::make_shared<StateMachine>(*this, controller, played) : nullptr;
    blender.Bind(Object(), controller && played ? played->NodeNames() : std::vector<std::string>());
    shownEntries = 0;
  }
  return machine;
}
