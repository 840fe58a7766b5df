/*
 * When its object comes back before the old trail would have faded, cuts the trail to 0.01 for
 * 0.02 seconds, then restores the length read at creation.
 */
#include "attic/core/TrailRendererClear.h"

#include "engine/base/Clock.h"
#include "engine/effects/TrailRenderer.h"
#include "engine/scene/SceneObject.h"

void TrailRendererClear::OnCreate() {
  rend = Object().Find<TrailRenderer>();
  if (!rend) return SetEnabled(false);
  time = rend->time;
}

void TrailRendererClear::OnEnable() {
  constexpr float kShortTrail = 0.01f;
  constexpr float kSecondsShort = 0.02f;
  // With a trail of 0.5 seconds, a return after 0.3 shortens it; after 0.5 or more nothing is
  // done.
  if (!rend || !hideTime || Time().GameTime() - *hideTime >= time) return;
  rend->time = kShortTrail;
  After(Wait::Seconds(kSecondsShort), [this] {
    if (rend) rend->time = time;
  });
}

void TrailRendererClear::OnDisable() { hideTime = Time().GameTime(); }
