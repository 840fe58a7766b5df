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
  // Whether it has a track that has neither been stopped nor told to fade out. It may be paused.
  bool IsOn() const;
  // From silence. Tracks run on while nobody hears them, as on a radio, so that a sitting doesn't consist of their
  // first bars. Speeds are volume a second.
  void Play(const MusicElement& element, float fadeSpeed);
  // Also of a track that is still fading in. It goes on at the floor afterwards. One that starts meanwhile fades in
  // first, and then out.
  void FadeOut();
  // At once, with its fades.
  void Stop();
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
