#include "engine/base/Tracked.h"

#include <stdexcept>

#include "engine/base/TrackedCount.h"

constinit std::array<std::uint32_t, LifeId::kSlots> LifeId::stamps{};

namespace {

// Plain numbers and arrays, so that a Tracked may be made before main() and destroyed after it.
constinit std::uint32_t slotsUsed = 0;  // slot 0 is nobody's
constinit std::uint32_t freeCount = 0;

}  // namespace

constinit std::array<std::uint32_t, LifeId::kSlots> LifeId::freeSlots{};

std::uint32_t CountTracked() { return slotsUsed - freeCount; }

Tracked::Tracked() {
  if (freeCount == 0 && slotsUsed + 1 == LifeId::kSlots) throw std::length_error("too many objects");
  id.slot = freeCount > 0 ? LifeId::freeSlots[--freeCount] : ++slotsUsed;
  id.generation = LifeId::stamps[id.slot];
  LifeId::stamps[id.slot] = id.generation + LifeId::kAlive;
}

Tracked::~Tracked() {
  LifeId::stamps[id.slot] = id.generation + LifeId::kFreed;
  LifeId::freeSlots[freeCount++] = id.slot;
}
