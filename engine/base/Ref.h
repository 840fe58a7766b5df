#pragma once

#include <concepts>
#include <cstddef>
#include <type_traits>

#include "engine/base/Tracked.h"

[[noreturn]] void ThrowAbsentObject();

// The id of a tracked thing, also when it is known only by an interface. Nobody's for null.
template <class T>
LifeId IdOf(const T* thing) {
  const Tracked* tracked = nullptr;
  if constexpr (std::derived_from<T, Tracked>) {
    tracked = thing;
  } else {
    tracked = dynamic_cast<const Tracked*>(thing);
  }
  return tracked ? tracked->Id() : LifeId();
}

// How objects, components and the objects of windows are kept. It tests false from the moment its target is destroyed.
// `->` still reaches a destroyed target until the frame ends, so that a victim may finish its function; afterwards, or
// when empty, it throws. T may be an interface of a tracked class, and may be incomplete where the Ref is declared.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  template <class U>
  requires std::convertible_to<U*, T*> Ref(U* target) : pointer(target), id(IdOf(target)) {}
  template <class U>
  requires(!std::same_as<U, T> && std::convertible_to<U*, T*>) Ref(const Ref<U>& other)
      : pointer(other.Reach()), id(other.Id()) {}

  explicit operator bool() const { return id.IsAlive(); }
  T& operator*() const { return *operator->(); }
  T* operator->() const {
    if (!id.IsReachable()) ThrowAbsentObject();
    return pointer;
  }

  // Names nothing at all, not even something that has been destroyed.
  bool IsEmpty() const { return id == LifeId(); }
  // Null when absent.
  T* Get() const { return id.IsAlive() ? pointer : nullptr; }
  // Null only when `->` would throw.
  T* Reach() const { return id.IsReachable() ? pointer : nullptr; }
  // Null when absent or of another class.
  template <class U>
  U* As() const {
    return dynamic_cast<U*>(Get());
  }
  LifeId Id() const { return id; }

  // Identity, which outlasts the target: a destroyed thing can still be found in a list and taken out of it.
  template <class U>
  bool operator==(const Ref<U>& other) const {
    return id == other.Id();
  }
  template <class U>
  bool operator==(U* other) const {
    return other ? id == IdOf(other) : !*this;
  }
  bool operator==(std::nullptr_t) const { return !*this; }

 private:
  T* pointer = nullptr;
  LifeId id;
};

template <class T>
Ref(T*) -> Ref<T>;
