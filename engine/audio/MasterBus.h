#pragma once

#include <array>
#include <cstddef>
#include <span>

#include "engine/base/Vector.h"

// The last thing that all sound passes. It brings the mix to the loudness of other games, and its limiter knows of a
// blast 1.5 ms ahead, so that sounds which strike at once stay clean.
class MasterBus {
 public:
  static constexpr float kHighestPeak = 0.87f;  // -1.2 dB, also between the samples

  // Left and right interleaved, in place.
  void Process(std::span<float> samples);

 private:
  static constexpr std::size_t kTaps = 24;
  static constexpr std::size_t kBlock = 32;  // moments in which the volume moves from one value to the next

  float PeakInMiddle() const;
  void CompleteBlock();

  std::array<Vec2, kTaps> recent{};  // the newest last
  float peak = 0;                    // of the block that comes in
  std::array<Vec2, 2 * kBlock> waiting{};
  std::size_t place = 0;
  float allowed = 1;        // what the last whole block bears
  float volumeAtBegin = 1;  // of the block that goes out
  float volumeAtEnd = 1;
};
