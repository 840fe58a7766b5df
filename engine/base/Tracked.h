#pragma once

#include <array>
#include <cstdint>

// Names one tracked thing, and can be asked about it for ever: no two things get the same id, not even in different
// games of one process. The default names nobody.
class LifeId {
 public:
  bool IsAlive() const { return stamps[slot] == generation + kAlive; }
  // Alive, or ended but not yet freed.
  bool IsReachable() const { return IsAlive() || stamps[slot] == generation + kEnded; }
  bool operator==(const LifeId&) const = default;

 private:
  friend class Tracked;

  // A slot's stamp counts through these steps for each tenant; the last is the next tenant's generation.
  static constexpr std::uint32_t kAlive = 1, kEnded = 2, kFreed = 3;
  // The table never moves, so any thread may read it. Pages that no slot has reached cost no memory.
  static constexpr std::uint32_t kSlots = 1 << 22;
  static std::array<std::uint32_t, kSlots> stamps;
  static std::array<std::uint32_t, kSlots> freeSlots;

  std::uint32_t slot = 0;
  std::uint32_t generation = 0;
};

// The base of everything that a Ref can point at, that can listen to an Event or own a delayed call. A plain Tracked
// serves as a token for a span of time, such as one showing of a window. Made and destroyed on the main thread.
class Tracked {
 public:
  Tracked();
  Tracked(const Tracked&) = delete;
  Tracked& operator=(const Tracked&) = delete;
  virtual ~Tracked();

  LifeId Id() const { return id; }
  bool IsDestroyed() const { return !id.IsAlive(); }

 protected:
  // From here on references read as absent, though the memory is still there.
  void EndLife() { LifeId::stamps[id.slot] = id.generation + LifeId::kEnded; }

 private:
  LifeId id;
};
