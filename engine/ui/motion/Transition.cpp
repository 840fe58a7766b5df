/*
 * Plays the steps of a transition on their targets. Play starts a round: BeginRound turns the
 * steps into runs, one per object, sorts them by start and shows their first values. Advance then
 * moves the time on, and RunUntil samples the runs that have started. Hooks and actions may call
 * back into the transition, so Play, Finish and EndWithOwner count `interruptions` up, and
 * RunUntil leaves its loop once that number has changed.
 */
#include "engine/ui/motion/Transition.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/ui/objects/Panel.h"

namespace ui {
namespace {

// Goes on beyond the ends, because eases overshoot.
float Between(float from, float to, float share) { return share == 1 ? to : from + (to - from) * share; }

// Several values make legs of equal length: with 0, 10 and 40 a share of 0.75 is 1.5 legs, so leg
// 1 at its half, which gives 25. The clamp keeps a share beyond 0 or 1 on the first or last leg,
// which Between then extends. The values must not be empty.
float ValueAt(const std::vector<float>& values, float origin, float share) {
  if (values.size() == 1) return Between(origin, values.front(), share);
  const int legs = static_cast<int>(values.size()) - 1;
  const float way = share * static_cast<float>(legs);
  const int leg = std::clamp(ToInt(way), 0, legs - 1);
  return Between(values[leg], values[leg + 1], way - static_cast<float>(leg));
}

}  // namespace

Transition::Transition() : missing(true) { EndLife(); }

Transition::Transition(Panel& owner, std::string name) : owner(&owner), name(std::move(name)) {}

Transition::~Transition() = default;

void Transition::Play(Options options, Callback onEnd) {
  if (missing && onEnd) Guarded("the end of a missing transition", onEnd);
  if (!owner) return;
  // A hook may call this from inside RunUntil, whose loop must then stop, because BeginRound
  // clears the runs it walks over.
  ++interruptions;
  if (onEnd || !playing) callback = std::move(onEnd);
  playing = true;
  paused = false;
  backwards = options.backwards;
  roundsLeft = options.times != 0 ? options.times : times;
  // A delay is time below zero: with 0.5 at speed 1, a run that starts at 0 waits half a second,
  // while the first values are already shown.
  time = -options.delay;
  BeginRound();
  owner->KeepAdvancing();
}

void Transition::BeginRound() {
  runs.clear();
  origins.clear();
  // Runs point into `steps`, so no step may be added while there are runs.
  for (const Step& step : steps) Schedule(step);
  duration = 0;
  for (const Run& run : runs) duration = std::max(duration, run.start + run.step->seconds);
  if (backwards) {
    // Mirrors the step within the round: in one of 2 seconds, a step that starts at 0 and lasts
    // 0.5 now starts at 1.5.
    for (Run& run : runs) run.start = duration - run.start - run.step->seconds;
  }
  // Steps of one moment keep the order of the file, in which their origins were added.
  std::ranges::sort(runs, {}, [](const Run& run) { return std::pair(run.start, run.firstOrigin); });
  ShowFirstValues();
}

// Of two tweens of one value, the earlier one wins.
void Transition::ShowFirstValues() const {
  // Going from the last run to the first lets the earlier one write last. After BeginRound this
  // leaves tweens of a single value alone; in UndoClosing it takes those that have begun back to
  // their origins.
  for (auto run = runs.rbegin(); run != runs.rend(); ++run) Sample(*run, 0);
}

void Transition::Schedule(const Step& step) {
  const auto add = [&](Object* target, float start) {
    runs.push_back({.step = &step, .target = target, .start = start, .firstOrigin = origins.size()});
    // One slot for each track, and one more so that a step without tracks still has a
    // `firstOrigin` of its own; the sort needs it to keep steps of one moment in order.
    origins.resize(origins.size() + step.tracks.size() + 1);
  };
  if (!step.target) return;
  if (!step.eachChild) return add(step.target.Get(), step.at);
  float start = step.at;
  for (Object* child : step.target->As<Panel>().Children()) {
    add(child, start);
    // A child that takes no room uses up no stagger: with 0.1 and three children, of which the
    // second takes none, they start at 0, 0.1 and 0.1.
    if (child->TakesRoom()) start += step.stagger;
  }
}

void Transition::Sample(const Run& run, float share) const {
  if (!run.target) return;
  size_t origin = run.firstOrigin;
  for (const Track& track : run.step->tracks) {
    const bool fromPresent = track.values.size() == 1;
    // Backwards, several values are gone through from the last to the first. A single value has no
    // other end, so it is still reached from what the run found.
    const float way = Eased(run.step->ease, backwards && !fromPresent ? 1 - share : share);
    // Until a run begins, its origins are mere zeros, so a track of a single value must not be
    // written yet.
    if (run.begun || !fromPresent) {
      SetProperty(*run.target, track.property, ValueAt(track.values, origins[origin], way));
    }
    ++origin;
  }
}

// False when game code has interfered: the runs may be others by now.
bool Transition::RunUntil(float moment, Hooks hooks) {
  const unsigned before = interruptions;
  for (Run& run : runs) {
    if (run.start > moment) break;
    if (run.over || !run.target) continue;
    const Step& step = *run.step;
    const bool begins = !std::exchange(run.begun, true);
    for (size_t track = 0; begins && track < step.tracks.size(); ++track) {
      // Read as late as this, so that a tween sets out from where earlier ones have left the
      // value.
      origins[run.firstOrigin + track] = GetProperty(*run.target, step.tracks[track].property);
    }
    // A run that is over gets a share of exactly 1. This also keeps steps of 0 seconds away from
    // the division.
    run.over = moment >= run.start + step.seconds;
    Sample(run, run.over ? 1 : (moment - run.start) / step.seconds);
    if (begins && step.action) step.action(*run.target);
    // Actions run even when Stop skips the hooks. An action that has restarted or stopped the
    // transition keeps the hook from being called. The hook is copied because it may replace
    // itself through SetHook while it runs.
    if (begins && step.hook && hooks == Hooks::Call && interruptions == before) {
      Guarded("a transition's hook", Callback(step.hook));
    }
    if (interruptions != before) return false;
  }
  return true;
}

void Transition::Advance() {
  if (!playing || paused) return;
  time += Time().Delta(clock) * speed;
  if (!RunUntil(time, Hooks::Call) || time < duration) return;
  if (roundsLeft != kEndless && --roundsLeft <= 0) return Finish(Hooks::Call);
  // What goes beyond the end counts for the next round: 2.25 in a round of 2 seconds goes on at
  // 0.25.
  time = duration > 0 ? std::fmod(time, duration) : 0;
  BeginRound();
  RunUntil(time, Hooks::Call);
}

void Transition::Stop() { Finish(Hooks::Skip); }
void Transition::Complete() { Finish(Hooks::Call); }

void Transition::Finish(Hooks hooks) {
  if (!playing) return;
  ++interruptions;
  // If a hook has played the transition again, that round goes on and keeps the callback.
  if (!RunUntil(kUnbounded, hooks)) return;
  playing = false;
  UndoClosing();
  // Emptied, with `playing` already off, before the call, so that the callback may play the
  // transition anew.
  const Callback onEnd = std::exchange(callback, {});
  if (onEnd && hooks == Hooks::Call) Guarded("the end of a transition", onEnd);
}

// A window that is shown again must not depend on its opening to bring back all that its closing took away.
void Transition::UndoClosing() {
  // Finish and OnOwnerShown both come here, because either the end of the tweens or the hiding of
  // the panel may be the later one. Clearing the runs lets a further call change nothing.
  if (!closes || playing || !owner || owner->IsShown()) return;
  ShowFirstValues();
  runs.clear();
}

// Runs while the tree is walked, so it must not call the game.
void Transition::OnOwnerShown(bool shown) {
  UndoClosing();
  if (!playsWhenShown) return;
  if (shown) return Play();
  // With a callback waiting it plays on while hidden, so that the callback still comes.
  if (!callback) playing = false;
}

void Transition::EndWithOwner() {
  // Stops a RunUntil that is under way, should a hook have led here.
  ++interruptions;
  owner = nullptr;
  playing = false;
  EndLife();
}

Transition::Step* Transition::Labelled(std::string_view label) {
  const auto found = std::ranges::find(steps, label, &Step::label);
  if (found != steps.end()) return &*found;
  if (owner) Log::ErrorOnce("The transition \"{0}\" of {1} has no label \"{2}\"", name, owner->Path(), label);
  return nullptr;
}

void Transition::SetHook(std::string_view label, Callback hook) {
  if (Step* step = Labelled(label)) step->hook = std::move(hook);
}

void Transition::SetValues(std::string_view label, Property property, std::vector<float> values) {
  Step* step = Labelled(label);
  if (!step || values.empty()) return;
  const auto track = std::ranges::find(step->tracks, property, &Track::property);
  if (track == step->tracks.end()) {
    return Log::ErrorOnce("The step \"{0}\" of {1} doesn't move {2}", label, name, NameOf(property));
  }
  // A step under way takes the new values up with its next sample. It may even change from several
  // values to one, since RunUntil notes an origin for each track.
  track->values = std::move(values);
}

}  // namespace ui
