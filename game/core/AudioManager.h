#pragma once

#include <memory>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/scene/TSingleton.h"
#include "game/core/UISound.h"

class AudioSource;

// Plays the game's sounds by their names, on sources that it reuses.
class AudioManager : public TSingleton<AudioManager> {
 public:
  std::vector<std::shared_ptr<AudioClip>> uiSounds;  // by UISound

  void PlaySound(UISound sound, bool loop = false, float volume = 1);
  bool CheckClipPlaying(UISound sound) const;

 private:
  std::shared_ptr<AudioClip> ClipOf(UISound sound) const;
  AudioSource& FreeSource();

  std::vector<Ref<AudioSource>> Audio2DList;

  DESCRIBE(AudioManager, (Component), uiSounds)
};
