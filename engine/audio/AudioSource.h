#pragma once

#include <cstdint>
#include <memory>

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

// Plays one clip at a time, in real time whatever the time scale. It stops when it is disabled or its object goes, and
// can't be started while so. All fields but `clip` may be changed while it plays.
class AudioSource : public Component {
 public:
  std::shared_ptr<AudioClip> clip;  // counts from the next `Play`
  bool loop = false;
  float volume = 1;  // 0 to 1
  float pitch = 1;   // and speed
  bool mute = false;
  bool spatial = false;  // heard from its object's direction, if the clip is mono; never softer for being far away
  float highs = 1;       // 0 to 1: how much is left of them on the way to the ear
  bool yields = false;   // softer for a moment whenever the mixer is told to make way
  bool playOnEnable = false;

  void OnEnable() override;
  void OnDisable() override;

  void Play(double from = 0);  // seconds, round and round the clip; without one it only stops
  void Stop();
  void Pause();
  void Resume();  // only what was paused

  bool IsPlaying() const { return playing && !paused; }
  float Seconds() const { return static_cast<float>(seconds); }  // into the clip

  // Names the present playing; 0 when there is none. Whoever borrows a pooled source keeps it, to know later whether
  // the source still plays their sound.
  uint64_t PlayId() const { return playing ? playId : 0; }

 private:
  friend class AudioMixer;

  std::shared_ptr<const AudioClip> playing;
  uint64_t playId = 0;
  double begin = 0;
  double seconds = 0;
  bool paused = false;

  DESCRIBE(AudioSource, (Component), clip, loop, volume, pitch, mute, spatial, highs, yields, playOnEnable)
};
