#pragma once

#include <memory>

#include "engine/audio/AudioClip.h"
#include "engine/base/Describe.h"

// A track or a gun's sound, with its own full volume.
struct MusicElement {
  std::shared_ptr<AudioClip> audioClip;
  float maxVolume = 1;

  DESCRIBE(MusicElement, (), audioClip, maxVolume)
};
