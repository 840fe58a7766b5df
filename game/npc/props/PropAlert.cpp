/*
 * Makes the noise ring at scale 0 and lets it grow to the panic radius.
 */
#include "game/npc/props/PropAlert.h"

#include "engine/tween/Tweener.h"
#include "game/effects/EffectController.h"

namespace {

constexpr std::string_view kNoiseRing = "113";
constexpr float kSecondsPerScale = 0.5f;

}  // namespace

void PropAlert::ShowRing() {
  EffectController* const ring = PlayRing(kNoiseRing, 0);
  if (!ring) return;
  const float scale = ScaleForRadius(panicRadius);
  // Time is proportional to size, so rings spread at one pace: scale 6 takes 3 seconds.
  Tweens().Scale(ring->Object(), Vec3::One * scale, scale * kSecondsPerScale);
}
