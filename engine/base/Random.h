#pragma once

#include <cstddef>
#include <cstdint>

#include "engine/base/Service.h"

// Uniform random numbers. One seed gives the same sequence with every compiler and on every machine.
// What only decorates (sparks, smoke) may keep a generator of its own and leave the game's sequence alone.
class RandomGenerator {
 public:
  explicit RandomGenerator(uint64_t seed = 0) : state(seed) {}

  void Seed(uint64_t seed) { state = seed; }

  // From `min` up to but without `max`. An empty range gives `min`.
  int Range(int min, int max);
  // From `min` to `max`, both included.
  float Range(float min, float max);
  // From 0 to 1, both included.
  float Value();
  // A place in a list of `count` elements; 0 for an empty one.
  size_t Index(size_t count);
  uint64_t Bits();

 private:
  uint64_t state;
};

// The one source that the game draws from, seeded by the engine's set-up: `Random().Range(1, 7)`.
class RandomSource : public RandomGenerator, public Service<RandomSource> {
 public:
  using RandomGenerator::RandomGenerator;
};

inline RandomSource& Random() { return RandomSource::Current(); }
