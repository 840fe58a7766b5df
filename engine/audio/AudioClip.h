#pragma once

#include <memory>
#include <string>
#include <utility>

#include "engine/storage/ResourceCache.h"

// A sound or a piece of music. It stays compressed in memory and is decoded while it plays, off the game's thread.
class AudioClip : public Asset {
 public:
  // By resource path ("Audios/ui/click"), through `Resources().Load<AudioClip>`. None when missing or unreadable.
  static std::shared_ptr<AudioClip> Load(const std::string& path);

  AudioClip(std::string oggBytes, float seconds) : oggBytes(std::move(oggBytes)), seconds(seconds) {}

  const std::string oggBytes;
  const float seconds;
};
