#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <vector>

#include "engine/base/Tracked.h"

// What all kinds of Event share, compiled once. The list is never changed, only replaced whole: a raise keeps the one
// that it began with, and any thread may subscribe.
class HandlerList {
 public:
  struct Handler {
    using Method = std::array<std::byte, 2 * sizeof(void*)>;  // the bits of any pointer to a method

    LifeId owner;
    void* target = nullptr;  // the object, or the closure
    Method method{};
    void (*call)() = nullptr;  // the Event knows its true type
    std::shared_ptr<void> closure;
  };
  using Handlers = std::vector<Handler>;

  HandlerList() = default;
  HandlerList(const HandlerList& other) : handlers(other.Current()) {}
  HandlerList& operator=(const HandlerList& other);

  // Null when there are none.
  std::shared_ptr<const Handlers> Current() const;
  void Add(const Handler& handler);
  void RemoveLast(const Handler& like);
  void RemoveAllOf(LifeId owner);
  void Clear();
  bool HasLiving() const;

 private:
  template <class Change>
  void Replace(Change change);

  std::shared_ptr<const Handlers> handlers;  // touched by the atomic functions only
};
