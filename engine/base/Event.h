#pragma once

#include <bit>
#include <concepts>
#include <functional>
#include <memory>
#include <string_view>
#include <utility>

#include "engine/base/HandlerList.h"
#include "engine/base/Log.h"
#include "engine/base/Ref.h"

// Names a handler that was made on the spot, so that it can be removed.
class Subscription {
  template <class...>
  friend class Event;

  std::weak_ptr<void> closure;
};

// The one way to announce something.
//
//   died.Add(this, &FightPanel::OnKill);   died.Remove(this, &FightPanel::OnKill);   died(npc);
//
// A raise calls the handlers that were listed when it began, at once and in the order of their subscription: one that
// is removed meanwhile is still called, one that is added is not. Every handler has a tracked owner and is skipped
// once that is destroyed. A handler takes all of the arguments or none. Raising allocates nothing.
template <class... Args>
class Event {
 public:
  // The same handler may be added several times.
  template <class T, class Method, class Class>
  void Add(T* listener, Method Class::*method) {
    handlers.Add(MethodHandler(listener, method));
  }
  template <class T, class Callable>
  Subscription Add(T* owner, Callable callable) {
    Subscription subscription;
    const auto closure = std::make_shared<Callable>(std::move(callable));
    const Call call = [](const Handler& handler, Args... args) {
      Invoke(*static_cast<Callable*>(handler.target), args...);
    };
    handlers.Add({OwnerId(owner), closure.get(), {}, reinterpret_cast<void (*)()>(call), closure});
    subscription.closure = closure;
    return subscription;
  }
  // In place of all others: for whatever is bound anew each time a window is shown or a row is filled.
  template <class T, class Callable>
  void Set(T* owner, Callable callable) {
    Clear();
    Add(owner, std::move(callable));
  }

  // Takes the last equal one.
  template <class T, class Method, class Class>
  void Remove(T* listener, Method Class::*method) {
    handlers.RemoveLast(MethodHandler(listener, method));
  }
  void Remove(const Subscription& subscription) {
    if (const auto closure = subscription.closure.lock()) handlers.RemoveLast({{}, closure.get(), {}, nullptr, {}});
  }
  void RemoveAllOf(const Tracked* owner) { handlers.RemoveAllOf(IdOf(owner)); }
  void Clear() { handlers.Clear(); }
  bool HasHandlers() const { return handlers.HasLiving(); }

  // A handler that fails ends the raise, and its error passes to the raiser.
  void operator()(Args... args) const {
    ForEachLiving([&](const Handler& handler) { reinterpret_cast<Call>(handler.call)(handler, args...); });
  }
  // A handler that fails is logged, and the next one runs.
  void RaiseGuarded(std::string_view what, Args... args) const {
    ForEachLiving([&](const Handler& handler) {
      Guarded(what, [&] { reinterpret_cast<Call>(handler.call)(handler, args...); });
    });
  }

 private:
  using Handler = HandlerList::Handler;
  using Call = void (*)(const Handler&, Args...);

  template <class T>
  static LifeId OwnerId(T* owner) {
    static_assert(std::derived_from<T, Tracked> || std::is_abstract_v<T>, "a listener must be Tracked");
    return IdOf(owner);
  }

  template <class Callable>
  static void Invoke(Callable& callable, Args... args) {
    if constexpr (std::invocable<Callable&, Args...>) {
      callable(std::forward<Args>(args)...);
    } else {
      callable();
    }
  }

  // Keeps the listener as the class that declares the method, so that a base class and its heir make equal handlers.
  template <class T, class Method, class Class>
  static Handler MethodHandler(T* listener, Method Class::*method) {
    const Call call = [](const Handler& handler, Args... args) {
      auto bound = std::bind_front(std::bit_cast<Method Class::*>(handler.method), static_cast<Class*>(handler.target));
      Invoke(bound, args...);
    };
    return {OwnerId(listener), static_cast<Class*>(listener), std::bit_cast<Handler::Method>(method),
            reinterpret_cast<void (*)()>(call), nullptr};
  }

  // Touches nothing of `this` after the first call: a handler may free the event.
  template <class Visit>
  void ForEachLiving(Visit visit) const {
    const auto list = handlers.Current();
    if (!list) return;
    for (const Handler& handler : *list) {
      if (handler.owner.IsAlive()) visit(handler);
    }
  }

  HandlerList handlers;
};
