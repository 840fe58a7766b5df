/*
 * Makes tweens and steps them. The makers for objects end in `Run`, which stores a `TweenState`
 * and returns a handle to it; `Update` advances the stored tweens, each by its own clock, and then
 * drops the ended ones. The lambdas hold their object by reference, which works because the object
 * is the owner and a tween without its owner no longer advances.
 */
#include "engine/tween/Tweener.h"

#include <algorithm>
#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/tween/Shake.h"
#include "engine/tween/TweenState.h"

namespace {

// The same rotation as `from`, with each angle within half a turn of the one in `to`.
Vec3 AnglesNear(Vec3 from, Vec3 to) {
  // The start is shifted and not the end, so the tween still finishes on exactly `to`. From 350 to
  // 10 the difference is -20, the start becomes -10, and the object turns 20 degrees instead of
  // 340.
  return to + Vec3(DeltaAngle(to.x, from.x), DeltaAngle(to.y, from.y), DeltaAngle(to.z, from.z));
}

}  // namespace

// Both are defined here because destroying the `unique_ptr`s takes the whole `TweenState`.
Tweener::Tweener() = default;
Tweener::~Tweener() = default;

Tween Tweener::Run(const Tracked& owner, float seconds, std::function<void()> begin, std::function<void(float)> apply) {
  TweenState& state = *tweens.emplace_back(std::make_unique<TweenState>(owner, seconds));
  state.begin = std::move(begin);
  state.apply = std::move(apply);
  return Tween(state);
}

Tween Tweener::Sequence(const Tracked& owner) { return Run(owner, 0, {}, {}).SetEase(Ease::Linear); }

Tween Tweener::Move(SceneObject& object, Vec3 to, float seconds) {
  const auto get = [&object] { return object.Position(); };
  return To(object, get, to, seconds, [&object](Vec3 value) { object.SetPosition(value); });
}

Tween Tweener::LocalMove(SceneObject& object, Vec3 to, float seconds) {
  const auto get = [&object] { return object.LocalPosition(); };
  return To(object, get, to, seconds, [&object](Vec3 value) { object.SetLocalPosition(value); });
}

Tween Tweener::Rotate(SceneObject& object, Vec3 to, float seconds) {
  const auto get = [&object, to] { return AnglesNear(object.Angles(), to); };
  return To(object, get, to, seconds, [&object](Vec3 value) { object.SetAngles(value); });
}

Tween Tweener::LocalRotate(SceneObject& object, Vec3 to, float seconds) {
  const auto get = [&object, to] { return AnglesNear(object.LocalAngles(), to); };
  return To(object, get, to, seconds, [&object](Vec3 value) { object.SetLocalAngles(value); });
}

Tween Tweener::Scale(SceneObject& object, Vec3 to, float seconds) {
  const auto get = [&object] { return object.LocalScale(); };
  return To(object, get, to, seconds, [&object](Vec3 value) { object.SetLocalScale(value); });
}

Tween Tweener::ShakeRotation(SceneObject& object, float seconds, Vec3 strength, int vibrato, float randomness) {
  // Shared, because `begin` writes it and `apply` reads it from a separate lambda; a plain copy in
  // each would never meet.
  const auto rest = std::make_shared<Quat>();
  const auto begin = [&object, rest] { *rest = object.LocalRotation(); };
  const auto apply = [&object, rest, shake = Shake(seconds, strength, vibrato, randomness, jolts)](float share) {
    object.SetLocalRotation(*rest * Quat::Euler(shake.OffsetAt(share)));
  };
  return Run(object, seconds, begin, apply).SetEase(Ease::Linear);
}

bool Tweener::IsTweening(const Tracked& owner) const {
  // Ended tweens stay in the list until the next `Update`, so belonging to the owner isn't enough.
  return std::ranges::any_of(tweens, [&](const auto& tween) { return tween->IsActive() && tween->BelongsTo(owner); });
}

void Tweener::KillAll(const Tracked& owner) {
  // Only marks them. Erasing here would shift the indexes under `Update` when a callback calls
  // this.
  for (const auto& tween : tweens) {
    if (tween->BelongsTo(owner)) tween->Kill();
  }
}

void Tweener::Update() {
  // By index: callbacks add tweens, which wait for the next update.
  const size_t count = tweens.size();
  for (size_t i = 0; i < count; ++i) tweens[i]->Advance(Time().Delta(tweens[i]->clock));
  std::erase_if(tweens, [](const auto& tween) { return !tween->IsActive(); });
}
