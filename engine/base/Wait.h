#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/base/Request.h"

// What a routine or a delayed call waits for. Every wait but EndOfFrame lasts at least until the next frame.
class Wait {
 public:
  static Wait NextFrame() { return Frames(1); }
  static Wait Frames(int count);
  // After this frame's picture has been shown.
  static Wait EndOfFrame();
  static Wait Seconds(float seconds, TimeBase base = TimeBase::Game);
  static Wait RealSeconds(float seconds) { return Seconds(seconds, TimeBase::Real); }
  // Asked once a frame.
  template <class Condition>
  static Wait Until(Condition&& isMet) {
    static_assert(std::is_lvalue_reference_v<Condition> || std::is_trivially_copyable_v<Condition>,
                  "g++ 12 destroys such a temporary twice in a co_await: name it on the line before");
    Wait wait = NextFrame();
    wait.condition = std::forward<Condition>(isMet);
    return wait;
  }
  // An absent request counts as done.
  template <std::derived_from<Request> AnyRequest>
  static Wait For(const std::shared_ptr<AnyRequest>& request) {
    auto isDone = [request] { return !request || request->IsDone(); };
    return Until(isDone);
  }

  bool IsForEndOfFrame() const { return endOfFrame; }
  bool IsOver() const;

 private:
  friend class Routine;

  Wait() {}  // written out, or g++ 12 would mishandle a Wait in a co_await

  std::int64_t frame = 0;
  double time = 0;
  TimeBase base = TimeBase::Game;
  bool endOfFrame = false;
  std::function<bool()> condition;
};
