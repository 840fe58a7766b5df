#pragma once

#include <coroutine>
#include <exception>
#include <utility>

#include "engine/base/Wait.h"

// A function that waits across frames. It does nothing until it is started (Component::StartRoutine) or awaited.
//
//   Routine Door::Swing() {
//     co_await Wait::Seconds(0.5f);
//     co_await Creak();  // another routine
//   }
//
// Take parameters by value: references and a lambda's captures are gone after the first wait. Two traps of g++ 12: in
// an expression with `co_await`, a temporary record or lambda that holds a string, list or function is destroyed twice
// (name it on the line before), and `co_await (a ? b : c)` is miscompiled.
class [[nodiscard]] Routine {
 public:
  class promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, {})) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle, other.handle);
    return *this;
  }
  ~Routine() {
    if (handle) handle.destroy();
  }

  // Runs up to the next wait. An error that the routine doesn't catch ends it and passes to the caller.
  void Resume();
  bool IsDone() const { return handle.done(); }
  const Wait& CurrentWait() const;

 private:
  explicit Routine(Handle handle) : handle(handle) {}

  Handle handle;
};

// Routines that await each other form a chain whose outermost, the root, knows the innermost and what it waits for.
// Resume steps along the chain in a loop: handing over directly would overflow the stack in sanitized builds.
class Routine::promise_type {
 public:
  struct Inner {
    Handle inner;

    bool await_ready() const { return false; }
    void await_suspend(Handle outer) const;
    void await_resume() const;
  };

  Routine get_return_object() { return Routine(innermost); }
  std::suspend_always initial_suspend() { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { error = std::current_exception(); }

  std::suspend_always await_transform(Wait next) {
    root->wait = std::move(next);
    return {};
  }
  Inner await_transform(Routine&& inner) { return {inner.handle}; }

 private:
  friend class Routine;

  promise_type* root = this;
  Handle outer;
  std::exception_ptr error;
  Handle innermost = Handle::from_promise(*this);  // of the root
  Wait wait;                                       // of the root
};

inline const Wait& Routine::CurrentWait() const { return handle.promise().wait; }
