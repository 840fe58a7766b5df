/*
 * Decides which state an animator is in and moves its playhead. In Advance a requested state comes
 * first, otherwise changed parameters may choose one; then time passes, the clip's calls are made,
 * the behaviours are told and, at the end of the first pass, the state named by `then` is entered.
 * Behaviours that set parameters or request a state meanwhile can change the state only in the
 * next Advance.
 */
#include "engine/animation/StateMachine.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr int kVariantsInFamily = 100;

}  // namespace

float StateMachine::Playhead::ClipTime() const {
  return static_cast<float>(loops ? std::fmod(seconds, length) : std::min<double>(seconds, length));
}

StateMachine::StateMachine(Animator& owner, std::shared_ptr<const AnimatorController> controller,
                           std::shared_ptr<const ClipSet> clips)
    : owner(&owner), controller(std::move(controller)), clips(std::move(clips)) {
  for (const AnimatorState& each : this->controller->states) {
    auto& copies = behaviours.emplace_back();
    for (const std::shared_ptr<StateBehaviour>& behaviour : each.behaviours) {
      if (behaviour) copies.push_back(behaviour->Copy());
    }
  }
}

// Any call into the game may destroy the owner; after that nobody is told anything.
template <class Report>
void StateMachine::Tell(const Report& report) {
  // The lists of behaviours lie in the order of the controller's states, so the place of `state`
  // in that vector gives its list.
  for (const std::shared_ptr<StateBehaviour>& behaviour : behaviours[state - controller->states.data()]) {
    if (owner) Guarded("A state behaviour", [&] { report(*behaviour); });
  }
}

void StateMachine::Request(const AnimatorState& wanted, float normalizedTime) {
  requested = &wanted;
  requestedTime = std::max(normalizedTime, 0.0f);
}

void StateMachine::Advance(float seconds) {
  if (requested) {
    owner->Parameters().ReleaseTriggers();
    followedRevision = owner->Parameters().Revision();
    // Time and request are taken out before Enter, whose listeners may make a new request; that
    // one then waits for the next Advance.
    const float passes = requestedTime;
    Enter(*std::exchange(requested, nullptr));
    playing.seconds = passes * playing.length;
  } else if (followedRevision != owner->Parameters().Revision()) {
    FollowParameters();
  }

  const double before = playing.seconds;
  playing.rate = Rate();
  playing.seconds += seconds * playing.rate;
  MakeCalls(before, playing.seconds);
  Tell([this](StateBehaviour& behaviour) { behaviour.OnStateUpdate(playing.Passes()); });

  if (!state->then.empty() && playing.seconds >= playing.length) {
    Enter(*controller->Find(state->then));
    // Makes the next Advance look at the conditions again, so one that still holds can lead away
    // from the new state.
    followedRevision.reset();
  }
}

void StateMachine::FollowParameters() {
  AnimatorParameters& parameters = owner->Parameters();
  const auto holds = [&](const AnimatorState& candidate) { return candidate.when.Holds(parameters); };
  const auto found = std::ranges::find_if(controller->states, holds);
  const AnimatorState* wanted = found == controller->states.end() ? nullptr : &*found;
  if (!state && !wanted) wanted = &controller->states.front();

  // Only the first pass is waited for, as `seconds` goes on counting in a loop. No parameter need
  // change when it ends, so the revision is left empty and the next Advance looks again.
  const bool mustWait = state && wanted && playing.seconds < playing.length &&
                        std::ranges::find(wanted->after, state->name) != wanted->after.end();
  // Worked out before the triggers are released, or IsTriggered would find none. A variant that
  // leads to another clip begins the same state anew.
  const bool isChange = wanted && (wanted != state || wanted->when.IsTriggered(parameters) ||
                                   (!wanted->variant.empty() && ClipOf(*wanted) != playing.clip));
  parameters.ReleaseTriggers();
  // Noted before anybody is told, so that what a listener sets is followed in the next frame.
  followedRevision = mustWait ? std::nullopt : std::optional(parameters.Revision());
  if (isChange && !mustWait) Enter(*wanted);
}

void StateMachine::Enter(const AnimatorState& next) {
  if (state) Tell([](StateBehaviour& behaviour) { behaviour.OnStateExit(); });
  state = &next;
  ++entries;

  const AnimationClip* const clip = ClipOf(next);
  playing = {.clip = clip,
             .length = clip && clip->Seconds() > 0 ? clip->Seconds() : next.seconds,
             .loops = next.loop || (clip && clip->Loops())};
  // Beginning elsewhere would skip calls or shorten the way to `then`. A phase of 0.25 starts a
  // loop of 2 seconds at 0.5.
  const bool mayBeginAnywhere = clip && clip->Loops() && clip->Calls().empty() && next.then.empty();
  if (mayBeginAnywhere) playing.seconds = Repeat(owner->phase, 1) * playing.length;
  Tell([](StateBehaviour& behaviour) { behaviour.OnStateEnter(); });
}

const AnimationClip* StateMachine::ClipOf(const AnimatorState& candidate) const {
  if (!clips) return nullptr;
  if (!candidate.variant.empty()) {
    // With 7 in the parameter, "412" gives 4 * 100 + 7, thus "407"; 250 is cut to 99. If there is
    // no such clip, the one that `clip` names is looked up.
    const int family = ParseInt(candidate.clip) / kVariantsInFamily;
    const int variant = Clamp(RoundToInt(owner->Parameters().Get(candidate.variant)), 0, kVariantsInFamily - 1);
    if (const AnimationClip* const clip = clips->Find(ToText(family * kVariantsInFamily + variant))) return clip;
  }
  return clips->Find(Replace(candidate.clip, AnimatorState::kObjectName, owner->Object().name));
}

float StateMachine::Rate() const {
  float rate = state->speed;
  if (!state->speedParameter.empty()) {
    const float value = owner->Parameters().Get(state->speedParameter);
    rate *= state->speedCurve.Keys().empty() ? value : state->speedCurve.Evaluate(value);
  }
  // At a `groundSpeed` of 3, a clip that covers 1.5 metres a second plays twice as fast.
  if (owner->groundSpeed > 0 && playing.clip && playing.clip->GroundSpeed() > 0) {
    rate *= owner->groundSpeed / playing.clip->GroundSpeed();
  }
  return Clamp(rate, 0, Animator::kHighestSpeed);
}

// A call is due when the playhead leaves its moment behind, so it is made once however slowly time goes.
void StateMachine::MakeCalls(double from, double to) {
  if (!playing.clip || playing.clip->Calls().empty()) return;
  const double length = playing.length;
  // Begins a pass early because the division may round up to the next one; moments before `from`
  // are skipped anyway. With a length of 1 and a call at 0.5, going from 1.4 to 2.6 makes those at
  // 1.5 and 2.5.
  const int firstPass = playing.loops ? std::max(FloorToInt(from / length) - 1, 0) : 0;
  const int lastPass = playing.loops ? FloorToInt(to / length) : 0;
  for (int pass = firstPass; pass <= lastPass; ++pass) {
    for (const ModelFile::Call& call : playing.clip->Calls()) {
      // One at the very end must still come before the state is left.
      const double moment = std::min(pass * length + call.at, std::nextafter((pass + 1) * length, 0.0));
      if (moment < from || moment >= to || !owner) continue;
      owner->Object().Send(call.function, call.index ? ToText(*call.index) : std::string());
    }
  }
}
