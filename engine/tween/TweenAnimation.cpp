/*
 * Plays one tween on the object that carries the component, described by the public fields.
 * `Build` turns the fields into a paused tween and `Play` sets it going, building first when none
 * is active, so changed fields count only from the next build. Destruction kills the tween.
 */
#include "engine/tween/TweenAnimation.h"

#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweener.h"

void TweenAnimation::OnStart() {
  if (playOnStart) Play();
}

void TweenAnimation::OnDestroy() { tween.Kill(); }

void TweenAnimation::Build() {
  // Two tweens of one value would both run, so the old one ends before its handle is overwritten.
  tween.Kill();
  tween = MakeTween().SetEase(ease).SetDelay(delay).SetLoops(rounds, loopKind);
  tween.SetClock(realTime ? TimeBase::Real : TimeBase::Game).Pause();
}

void TweenAnimation::Play() {
  if (!tween.IsActive()) Build();
  tween.Resume();
}

void TweenAnimation::Pause() { tween.Pause(); }

Tween TweenAnimation::MakeTween() {
  // The present value is read before the object jumps to `endValue`; the other way round both ends
  // would be equal. Put at x = 5 with an `endValue` of 0, the object jumps to 0 and the tween runs
  // from there to 5.
  const Vec3 last = comesIn ? Value() : endValue;
  if (comesIn) SetValue(endValue);
  switch (target) {
    case TweenTarget::LocalPosition: return Tweens().LocalMove(Object(), last, duration);
    case TweenTarget::Position: return Tweens().Move(Object(), last, duration);
    case TweenTarget::LocalAngles: return Tweens().LocalRotate(Object(), last, duration);
    case TweenTarget::Angles: return Tweens().Rotate(Object(), last, duration);
    case TweenTarget::Scale: return Tweens().Scale(Object(), last, duration);
  }
  return {};
}

Vec3 TweenAnimation::Value() const {
  switch (target) {
    case TweenTarget::LocalPosition: return Object().LocalPosition();
    case TweenTarget::Position: return Object().Position();
    case TweenTarget::LocalAngles: return Object().LocalAngles();
    case TweenTarget::Angles: return Object().Angles();
    case TweenTarget::Scale: return Object().LocalScale();
  }
  return {};
}

void TweenAnimation::SetValue(Vec3 value) const {
  switch (target) {
    case TweenTarget::LocalPosition: return Object().SetLocalPosition(value);
    case TweenTarget::Position: return Object().SetPosition(value);
    case TweenTarget::LocalAngles: return Object().SetLocalAngles(value);
    case TweenTarget::Angles: return Object().SetAngles(value);
    case TweenTarget::Scale: return Object().SetLocalScale(value);
  }
}
