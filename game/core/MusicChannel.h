#pragma once

#include "engine/base/Ref.h"
#include "game/core/MusicElement.h"

class AudioSource;

// One track of music at a time, looping, with its fades.
class MusicChannel {
 public:
  explicit MusicChannel(float fadeOutSpeed) : fadeOutSpeed(fadeOutSpeed) {}

  Ref<AudioSource> source;

  bool HasTrack() const { return track.audioClip != nullptr; }
  // From its beginning, and from silence. Speeds are volume a second.
  void Play(const MusicElement& element, float fadeSpeed);
  // The track goes on at the floor afterwards. A fade-in goes first.
  void FadeOut();
  // Follows a change of the player's setting, unless the track has been faded out.
  void ApplyVolume(float setting);
  void Advance(float seconds, float floor, float ceiling);

 private:
  MusicElement track;
  float fadeOutSpeed;
  float fadeInSpeed = 0;
  bool fadingIn = false;
  bool fadingOut = false;
  bool fadedOut = false;
};
