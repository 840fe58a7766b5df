/*
 * Turns the channels of a recorded movement into placements of nodes at a given time. The
 * constructor finds the length and puts the calls in order once; Sample changes nothing in the
 * clip and blends two neighbouring keys for each channel.
 */
#include "engine/animation/AnimationClip.h"

#include <algorithm>

namespace {

Quat ToQuat(Vec4 value) { return {value.x, value.y, value.z, value.w}; }

// The last key that is not after `time`, else the first.
size_t KeyAt(const std::vector<float>& times, float time) {
  // Keys are mostly spaced evenly, and a guess that is right saves the search.
  const size_t last = times.size() - 1;
  // For keys at 0, 1, 2 and 3 and a time of 1.5 this is 0.5 * 3, cut to key 1, which is right.
  const auto guess = static_cast<size_t>(InverseLerp(times.front(), times.back(), time) * static_cast<float>(last));
  if (times[guess] <= time && (guess == last || time < times[guess + 1])) return guess;
  // Starting at the second key keeps the result from falling below 0. For keys at 0, 0.1, 0.2 and
  // 1 and a time of 0.5, the guess is 1 and the search finds 2.
  return std::upper_bound(times.begin() + 1, times.end(), time) - times.begin() - 1;
}

}  // namespace

AnimationClip::AnimationClip(ModelFile::Animation source) : data(std::move(source)) {
  // Every channel must have at least one key.
  for (const ModelFile::Channel& channel : data.channels) seconds = std::max(seconds, channel.times.back());
  for (ModelFile::Call& call : data.calls) call.at = Clamp(call.at, 0, seconds);
  // Stable, so calls at the same time keep the order they have in the file.
  std::stable_sort(data.calls.begin(), data.calls.end(), [](const auto& a, const auto& b) { return a.at < b.at; });
}

void AnimationClip::Sample(float time, std::span<Placement> pose) const {
  for (const ModelFile::Channel& channel : data.channels) {
    const size_t key = KeyAt(channel.times, time);
    // At the last key both ends are that same key.
    const size_t next = std::min(key + 1, channel.times.size() - 1);
    const float between = InverseLerp(channel.times[key], channel.times[next], time);
    const Vec4 from = channel.values[key];
    const Vec4 to = channel.values[next];
    Placement& placement = pose[channel.node];
    switch (channel.target) {
      case ModelFile::Channel::Target::Position: placement.position = Lerp(from, to, between).Xyz(); break;
      case ModelFile::Channel::Target::Rotation: placement.rotation = Lerp(ToQuat(from), ToQuat(to), between); break;
      case ModelFile::Channel::Target::Scale: placement.scale = Lerp(from, to, between).Xyz(); break;
    }
  }
}
