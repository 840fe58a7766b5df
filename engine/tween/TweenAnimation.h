#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

NAMED_ENUM(TweenTarget, LocalPosition, Position, LocalAngles, Angles, Scale);

// A tween of its own object, authored in a template. Code may change the fields before it builds the tween.
class TweenAnimation : public Component {
 public:
  TweenTarget target = TweenTarget::LocalPosition;
  Vec3 endValue;
  float duration = 1;
  float delay = 0;
  Ease ease = kDefaultEase;
  int rounds = 1;  // -1: endless
  LoopKind loopKind = LoopKind::Restart;
  bool realTime = false;
  bool playOnStart = false;
  bool comesIn = false;  // from `endValue`, where it waits for its delay to be over, to where it has been put

  void OnStart() override;
  void OnDestroy() override;

  void Build();  // a paused tween from the fields as they are now, in place of the one before
  void Play();   // builds first when there is no tween, or it is over
  void Pause();
  bool IsPlaying() const { return tween.IsPlaying(); }

 private:
  Tween MakeTween();
  Vec3 Value() const;  // of the target
  void SetValue(Vec3 value) const;

  Tween tween;

  DESCRIBE(TweenAnimation, (Component), target, endValue, duration, delay, ease, rounds, loopKind, realTime,
           playOnStart, comesIn)
};
