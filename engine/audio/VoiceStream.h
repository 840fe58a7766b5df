#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/audio/OggDecoder.h"
#include "engine/audio/Voice.h"

// Feeds one voice to the sound library, a little ahead of what is heard.
class VoiceStream {
 public:
  explicit VoiceStream(const Voice& voice);
  ~VoiceStream();

  void Follow(const Voice& voice);

 private:
  static constexpr size_t kBufferCount = 6;

  void Refill(bool loop);
  bool Enqueue(unsigned buffer, bool loop);  // false when the clip has no more

  std::shared_ptr<const AudioClip> clip;
  OggDecoder decoder;
  unsigned source = 0;  // stays 0 when the library has none left: the voice is then not heard
  unsigned air = 0;     // a filter
  std::array<unsigned, kBufferCount> buffers{};
  std::vector<unsigned> idleBuffers;
};
