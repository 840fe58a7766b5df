#include "engine/animation/SequencePlayer.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/tween/Tweener.h"

namespace {

void Perform(const SequencePlayer::Cue& cue, SceneObject& object) {
  if (cue.active) object.SetActive(*cue.active);
  if (cue.position) Tweens().LocalMove(object, *cue.position, cue.seconds).SetEase(cue.ease);
  if (cue.angles) Tweens().LocalRotate(object, *cue.angles, cue.seconds).SetEase(cue.ease);
  if (auto* const performer = cue.clip.empty() ? nullptr : object.Find<SequencePlayer::Performer>()) {
    performer->Perform(cue.clip);
  }
  if (Animator* const animator = object.FindBelow<Animator>()) {
    for (const auto& [name, value] : cue.parameters) animator->SetFloat(name, value);
  }
  if (AudioSource* const source = cue.sound ? object.Find<AudioSource>() : nullptr) source->Play();
}

}  // namespace

void SequencePlayer::Play() {
  StopAllRoutines();
  std::ranges::stable_sort(cues, {}, &Cue::at);
  StartRoutine(Run());
}

Routine SequencePlayer::Run() {
  const double start = Time().GameTime();
  for (const Cue& cue : cues) {
    while (Time().GameTime() - start < cue.at) co_await Wait::NextFrame();
    if (cue.object) Perform(cue, *cue.object);
  }
}
