/*
 * Packs the view, air, fog, shadows, game time and mirror level into the block that shaders read
 * for one picture. Single numbers ride along as the fourth component of the vectors in `pairs`, so
 * their order there is a contract with the shader. Members that the constructor doesn't set keep
 * their defaults.
 */
#include "engine/render/ViewUniforms.h"

#include "engine/base/Clock.h"
#include "engine/render/RenderWorld.h"

namespace {

// In metres; keeps the division for `fogPerMetre` finite and positive if the fog ends where it
// starts, or before.
constexpr float kShortestFog = 0.01f;

Mat4 AroundEyeToClip(ViewPoint view) {
  // `view` is a copy, so the caller's stays as it is. The matrix then expects positions relative
  // to the eye.
  view.position = Vec3::Zero;
  return view.Projection() * view.WorldToView();
}

}  // namespace

ViewUniforms::ViewUniforms(const ViewPoint& view, const Atmosphere& air, const Fog& fog, const ShadowUniforms& shadows)
    : aroundEyeToClip(AroundEyeToClip(view)),
      pairs{{view.position, static_cast<float>(Time().GameTime())},
            {air.skyTop, air.stars},
            {air.skyHorizon, Radians(air.sunDegrees)},
            {air.skyBelow, air.lamps},
            {Normalize(air.toSun), air.glowPaint},
            {air.sunColor, air.glowShine},
            {air.sunGlow, air.hazeStart},
            {air.ambientAbove, air.hazeDensity},
            {air.ambientBelow, 1 / air.hazeHeight},
            {air.hazeColor, air.hazeMost},
            {{fog.color.r, fog.color.g, fog.color.b}, fog.start}},
      shadows(shadows),
      fogPerMetre(fog.enabled ? 1 / std::max(fog.end - fog.start, kShortestFog) : 0),
      pixelWidth(2 * view.halfHeight / static_cast<float>(view.height)),
      snow(air.snow),
      wet(air.wet),
      gale(air.gale),
      mirrorLevel(Rendering().mirrorLevel) {}
