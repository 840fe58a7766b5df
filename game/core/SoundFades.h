#pragma once

#include <functional>
#include <vector>

#include "engine/base/Ref.h"

class AudioSource;

// The sources whose volume is on its way up or down. A new fade replaces the one that a source has, and its callback.
class SoundFades {
 public:
  using Callback = std::function<void()>;

  // From silence. Speeds are volume a second.
  void FadeIn(AudioSource& source, float volume, float speed, Callback done);
  // From where it is; the source has stopped when the callback runs.
  void FadeOut(AudioSource& source, float speed, Callback done);
  void Advance(float seconds);

 private:
  struct Fade {
    Ref<AudioSource> source;  // empty once it has ended: the place is free
    bool rising = false;
    float target = 0;
    float speed = 1;
    Callback done;
  };

  void Start(Fade fade);

  std::vector<Fade> fades;
};
