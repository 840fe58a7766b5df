#include "engine/tween/TweenAnimation.h"

#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweener.h"

void TweenAnimation::OnStart() {
  if (playOnStart) Play();
}

void TweenAnimation::OnDestroy() { tween.Kill(); }

void TweenAnimation::Build() {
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
  switch (target) {
    case TweenTarget::LocalPosition: return Tweens().LocalMove(Object(), endValue, duration);
    case TweenTarget::Position: return Tweens().Move(Object(), endValue, duration);
    case TweenTarget::LocalAngles: return Tweens().LocalRotate(Object(), endValue, duration);
    case TweenTarget::Angles: return Tweens().Rotate(Object(), endValue, duration);
    case TweenTarget::Scale: return Tweens().Scale(Object(), endValue, duration);
  }
  return {};
}
