#include "engine/audio/MasterBus.h"

#include <algorithm>
#include <utility>

#include "engine/base/Math.h"

namespace {

constexpr float kGain = 1.4f;              // 2.9 dB
constexpr float kRecoveryOfBlock = 0.01f;  // most of the way back in a fifth of a second

float Largest(Vec2 moment) { return std::max(std::abs(moment.x), std::abs(moment.y)); }

// The curve through the samples, as a loudspeaker will follow it: a quarter, a half and three quarters of the way
// between the middle two.
template <std::size_t kTaps>
auto WeightsBetween() {
  std::array<std::array<float, kTaps>, 3> weights;
  for (std::size_t point = 0; point < weights.size(); ++point) {
    const float middle = kTaps / 2 - 1 + 0.25f * static_cast<float>(point + 1);
    for (std::size_t tap = 0; tap < kTaps; ++tap) {
      const float angle = kPi * (static_cast<float>(tap) - middle);
      const float window = std::cos(angle / kTaps);
      weights[point][tap] = std::sin(angle) / angle * window * window;
    }
  }
  return weights;
}

}  // namespace

void MasterBus::Process(std::span<float> samples) {
  for (std::size_t i = 0; i + 1 < samples.size(); i += 2) {
    std::shift_left(recent.begin(), recent.end(), 1);
    recent.back() = Vec2(samples[i], samples[i + 1]) * kGain;
    peak = std::max(peak, PeakInMiddle());
    const Vec2 leaving = std::exchange(waiting[place], recent[kTaps / 2]);
    const std::size_t step = place++ % kBlock + 1;
    const float volume = Lerp(volumeAtBegin, volumeAtEnd, static_cast<float>(step) / kBlock);
    samples[i] = leaving.x * volume;
    samples[i + 1] = leaving.y * volume;
    if (step == kBlock) CompleteBlock();
  }
}

// Nothing rises to twice its samples in between, so quiet ones need no closer look.
float MasterBus::PeakInMiddle() const {
  static const auto kWeights = WeightsBetween<kTaps>();
  float highest = std::max(Largest(recent[kTaps / 2 - 1]), Largest(recent[kTaps / 2]));
  if (highest < kHighestPeak / 2) return highest;
  for (const auto& weights : kWeights) {
    Vec2 between;
    for (std::size_t tap = 0; tap < kTaps; ++tap) between += recent[tap] * weights[tap];
    highest = std::max(highest, Largest(between));
  }
  return highest;
}

// The one before it goes out next, and must end as softly as either bears.
void MasterBus::CompleteBlock() {
  const float allowedBefore = std::exchange(allowed, kHighestPeak / std::max(peak, kHighestPeak));
  volumeAtBegin = volumeAtEnd;
  volumeAtEnd = std::min({Lerp(volumeAtBegin, 1, kRecoveryOfBlock), allowedBefore, allowed});
  peak = 0;
  place %= waiting.size();
}
