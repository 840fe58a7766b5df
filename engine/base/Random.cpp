#include "engine/base/Random.h"

#include <cmath>

// SplitMix64 (Steele, Lea and Flood, 2014): neighbouring seeds, 0 among them, give unrelated sequences.
uint64_t RandomGenerator::Bits() {
  state += 0x9e3779b97f4a7c15;
  uint64_t bits = state;
  bits = (bits ^ (bits >> 30)) * 0xbf58476d1ce4e5b9;
  bits = (bits ^ (bits >> 27)) * 0x94d049bb133111eb;
  return bits ^ (bits >> 31);
}

// With 64 bits to divide, the remainder favours no value measurably.
size_t RandomGenerator::Index(size_t count) { return count == 0 ? 0 : Bits() % count; }

int RandomGenerator::Range(int min, int max) {
  if (max <= min) return min;
  const auto count = static_cast<size_t>(int64_t{max} - min);
  return static_cast<int>(min + static_cast<int64_t>(Index(count)));
}

float RandomGenerator::Range(float min, float max) { return std::lerp(min, max, Value()); }

float RandomGenerator::Value() {
  constexpr size_t kSteps = 1 << 24;  // as many as a float holds exactly
  return static_cast<float>(Index(kSteps + 1)) / kSteps;
}
