#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/base/Service.h"
#include "engine/tween/Tween.h"

class SceneObject;

// Changes values over time:
//
//   Tweens().LocalMove(*door, open, 0.6f).SetEase(Ease::InOutSine).OnComplete([this] { Lock(); });
//   Tweens().Value(*this, 0, coins, 0.8f, [this](int shown) { Show(shown); }).SetClock(TimeBase::Real);
//
// A tween takes its first step with the next update, never inside the call that makes it. It belongs to an owner and
// dies silently with it, so its callbacks may capture the owner. Two tweens of one value both run, and the later one's
// value wins. Unless told otherwise a tween follows game time and `kDefaultEase`.
class Tweener : public Service<Tweener> {
 public:
  Tweener();
  ~Tweener();

  // The root of all others: `begin` (may be empty) runs once when the tween starts, `apply` gets the eased share.
  Tween Run(const Tracked& owner, float seconds, std::function<void()> begin, std::function<void(float)> apply);

  // T is int, float, a vector or a colour.
  template <class T, class Setter>
  Tween Value(const Tracked& owner, T from, std::type_identity_t<T> to, float seconds, Setter set) {
    return Run(owner, seconds, {}, [=](float share) mutable { set(Between(from, to, share)); });
  }

  // Like `Value`, from whatever `get` returns when the tween starts.
  template <class Getter, class Setter, class T = std::decay_t<std::invoke_result_t<Getter>>>
  Tween To(const Tracked& owner, Getter get, std::type_identity_t<T> to, float seconds, Setter set) {
    auto from = std::make_shared<T>();
    return Run(
        owner, seconds, [=] { *from = get(); }, [=](float share) mutable { set(Between(*from, to, share)); });
  }

  // Empty, to be filled with `AppendInterval` and `AppendCallback`.
  Tween Sequence(const Tracked& owner);

  // The object is the owner. Angles are Euler degrees, each of which goes the shortest way.
  Tween Move(SceneObject& object, Vec3 to, float seconds);
  Tween LocalMove(SceneObject& object, Vec3 to, float seconds);
  Tween Rotate(SceneObject& object, Vec3 to, float seconds);
  Tween LocalRotate(SceneObject& object, Vec3 to, float seconds);
  Tween Scale(SceneObject& object, Vec3 to, float seconds);

  // Jolts about the local rotation that the object has at the start, fading, and ends there. `strength`: degrees for
  // each axis. `vibrato`: jolts a second. `randomness`: by how many degrees a jolt may differ from going straight back.
  Tween ShakeRotation(SceneObject& object, float seconds, Vec3 strength, int vibrato = 10, float randomness = 90);

  bool IsTweening(const Tracked& owner) const;
  void KillAll(const Tracked& owner);

  void Update();  // the engine's, once a frame

 private:
  // Not held between the ends, because eases overshoot; exact at both.
  template <class T>
  static T Between(const T& from, const T& to, float share) {
    if (share == 1) return to;
    if constexpr (std::is_integral_v<T>) {
      return from + RoundToInt((static_cast<float>(to) - static_cast<float>(from)) * share);
    } else {
      return LerpUnclamped(from, to, share);
    }
  }

  std::vector<std::unique_ptr<TweenState>> tweens;  // oldest first
  RandomGenerator jolts;                            // its own: a shake doesn't change what the game draws next
};

inline Tweener& Tweens() { return Tweener::Current(); }
