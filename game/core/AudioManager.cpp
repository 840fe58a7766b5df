#include "game/core/AudioManager.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/scene/SceneObject.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameManager.h"

void AudioManager::PlaySound(UISound sound, bool loop, float volume) {
  const std::shared_ptr<AudioClip> clip = ClipOf(sound);
  if (!clip) return DebugUtil::LogError("{0} null!!!", sound);
  AudioSource& source = FreeSource();
  source.clip = clip;
  source.loop = loop;
  source.volume = volume * GameManager::Instance().SoundValue();
  source.Play();
}

bool AudioManager::CheckClipPlaying(UISound sound) const {
  return std::ranges::any_of(Audio2DList, [clip = ClipOf(sound)](const Ref<AudioSource>& source) {
    return source->IsPlaying() && source->clip == clip;
  });
}

std::shared_ptr<AudioClip> AudioManager::ClipOf(UISound sound) const {
  const auto index = static_cast<size_t>(sound);
  return index < uiSounds.size() ? uiSounds[index] : nullptr;
}

AudioSource& AudioManager::FreeSource() {
  for (const Ref<AudioSource>& source : Audio2DList) {
    if (!source->IsPlaying()) return *source;
  }
  return *Audio2DList.emplace_back(&Object().AddChild("Sound").Add<AudioSource>());
}
