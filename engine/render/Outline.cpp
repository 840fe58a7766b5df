/*
 * Derives the strength from the time at which the fade ends, so nothing needs an update in
 * between.
 */
#include "engine/render/Outline.h"

#include "engine/base/Clock.h"
#include "engine/render/RenderWorld.h"

namespace {

constexpr float kFadeSeconds = 0.22f;

}  // namespace

void Outline::SetOn(bool newOn, Fade fade) {
  // Read before `on` changes: turned off at strength 0.25, it fades from there, in a quarter of
  // the time.
  const float wayLeft = newOn ? 1 - Strength() : Strength();
  on = newOn;
  endOfFade = fade == Fade::Yes ? Time().RealTime() + wayLeft * kFadeSeconds : 0;
}

float Outline::Strength() const {
  const float wayLeft = Clamp01(static_cast<float>(endOfFade - Time().RealTime()) / kFadeSeconds);
  return on ? 1 - wayLeft : wayLeft;
}

void Outline::OnEnable() { Rendering().outlines.push_back(this); }

void Outline::OnDisable() { std::erase(Rendering().outlines, this); }
