#pragma once

#include <cstdint>
#include <memory>

#include "engine/base/Math.h"

class AudioClip;

// One playing of a clip, as the game wants it heard in this frame.
struct Voice {
  uint64_t id = 0;  // new for each playing
  std::shared_ptr<const AudioClip> clip;
  double begin = 0;  // seconds into the clip
  float gain = 1;
  float pitch = 1;
  float highs = 1;
  Vec3 direction;  // in the listener's axes; zero: from nowhere in particular
  bool loop = false;
  bool paused = false;
};
