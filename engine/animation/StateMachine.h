#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/animation/AnimatorController.h"
#include "engine/base/Ref.h"

class Animator;

// One animator's way through the states of its controller: which clip plays, how far, and who is told.
class StateMachine {
 public:
  // A clip at a moment.
  struct Playhead {
    const AnimationClip* clip = nullptr;  // none in a stand-in state
    float length = 1;                     // of one pass, in seconds
    bool loops = false;
    double seconds = 0;  // counts on beyond the length
    float rate = 1;

    float ClipTime() const;
    float Passes() const { return static_cast<float>(seconds / length); }
  };

  StateMachine(Animator& owner, std::shared_ptr<const AnimatorController> controller,
               std::shared_ptr<const ClipSet> clips);

  // Changes the state if that is due, lets the time pass, and makes the calls of clip and behaviours.
  void Advance(float seconds);
  // The state is entered by the next Advance, whatever the parameters say.
  void Request(const AnimatorState& state, float normalizedTime);

  bool Plays(const AnimatorController* thatController, const ClipSet* thoseClips) const {
    return controller.get() == thatController && clips.get() == thoseClips;
  }
  // Null before the first Advance.
  const AnimatorState* State() const { return state; }
  const Playhead& Playing() const { return playing; }
  // Grows whenever a state is entered.
  int Entries() const { return entries; }
  // How long the present state asked to be faded into; 0 for the first.
  float FadeSeconds() const { return entries > 1 ? state->fade : 0; }

  // For each state, in the controller's order.
  const std::vector<std::vector<std::shared_ptr<StateBehaviour>>>& Behaviours() const { return behaviours; }

 private:
  void FollowParameters();
  void Enter(const AnimatorState& next);
  const AnimationClip* ClipOf(const AnimatorState& candidate) const;
  float Rate() const;
  void MakeCalls(double from, double to);
  template <class Report>
  void Tell(const Report& report);

  Ref<Animator> owner;
  std::shared_ptr<const AnimatorController> controller;
  std::shared_ptr<const ClipSet> clips;
  std::vector<std::vector<std::shared_ptr<StateBehaviour>>> behaviours;

  const AnimatorState* state = nullptr;
  Playhead playing;
  int entries = 0;

  const AnimatorState* requested = nullptr;
  float requestedTime = 0;
  std::optional<int> followedRevision;  // of the parameters; none when they must be looked at again
};
