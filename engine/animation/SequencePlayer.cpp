/*
 * Runs a cut-scene as one routine that waits for each cue's time and then applies what the cue
 * names to its object. Play sorts the cues and notes the start before the routine begins, since
 * Run goes through them once, in order, and measures its waits from that start.
 */
#include "engine/animation/SequencePlayer.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/tween/Tweener.h"

namespace {

void Place(const SequencePlayer::Cue& cue, SceneObject& object) {
  if (cue.seconds > 0) {
    if (cue.position) Tweens().LocalMove(object, *cue.position, cue.seconds).SetEase(cue.ease);
    if (cue.angles) Tweens().LocalRotate(object, *cue.angles, cue.seconds).SetEase(cue.ease);
    if (cue.scale) Tweens().Scale(object, *cue.scale, cue.seconds).SetEase(cue.ease);
    return;
  }
  // Not by a tween: a move that the next cue begins has to start from here.
  if (cue.position) object.SetLocalPosition(*cue.position);
  if (cue.angles) object.SetLocalAngles(*cue.angles);
  if (cue.scale) object.SetLocalScale(*cue.scale);
}

void Perform(const SequencePlayer::Cue& cue, SceneObject& object) {
  if (cue.active) object.SetActive(*cue.active);
  Place(cue, object);
  if (auto* const performer = object.Find<SequencePlayer::Performer>()) {
    if (!cue.clip.empty()) performer->Perform(cue.clip);
    if (cue.limb) performer->Direct(*cue.limb, cue.target, cue.seconds);
    if (cue.face) performer->Show(*cue.face);
  }
  if (Animator* const animator = object.FindBelow<Animator>()) {
    // These are plain values, not pulled triggers, so they stay until something sets them again.
    for (const auto& [name, value] : cue.parameters) animator->SetFloat(name, value);
  }
  if (AudioSource* const source = cue.sound ? object.Find<AudioSource>() : nullptr) source->Play();
}

}  // namespace

void SequencePlayer::Play() {
  // The old routine goes through `cues` by reference, so it must stop before they are sorted. Cues
  // of the same time keep their written order.
  StopAllRoutines();
  std::ranges::stable_sort(cues, {}, &Cue::at);
  start = Time().GameTime();
  StartRoutine(Run());
}

float SequencePlayer::Seconds() const { return start ? static_cast<float>(Time().GameTime() - *start) : 0; }

Routine SequencePlayer::Run() {
  // When a long frame leads from 3.9 to 5.2 seconds, cues at 4 and 5 are both performed in it.
  for (const Cue& cue : cues) {
    while (Seconds() < cue.at) co_await Wait::NextFrame();
    if (cue.object) Perform(cue, *cue.object);
  }
}
