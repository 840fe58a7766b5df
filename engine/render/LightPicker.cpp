/*
 * Gathers the lights and lamps that can matter to a view, then picks the strongest for each thing.
 * `AddLights` and `AddLamps` turn both kinds into the same sources, and `Pick` answers with
 * indices into that list, so it comes after them and its answers hold only while the list stays as
 * it is.
 */
#include "engine/render/LightPicker.h"

#include <algorithm>

#include "engine/render/Light.h"
#include "engine/scene/SceneObject.h"

namespace {

// The districts' lamps were baked with these: full strength, and the weakening that halves it at three metres.
constexpr float kLampStrength = 3;
constexpr float kLampWeakening = 1.0f / 9;
// A point light is this bright at its very middle, so that it has about its intensity a third of the way out.
constexpr float kPointStrength = 2.25f;
constexpr float kGamma = 2.2f;
constexpr std::size_t kMostForThings = 4;

Vec4 WithW(Vec3 vector, float w) { return {vector.x, vector.y, vector.z, w}; }

Vec3 Linear(Color color) { return {std::pow(color.r, kGamma), std::pow(color.g, kGamma), std::pow(color.b, kGamma)}; }

// Measured from the point of the box nearest to the light, so it is full strength when the light
// is inside. A light with a range of 10 that is 5 away keeps 0.5 * 0.5, a quarter.
float StrengthAt(const LightPicker::Source& source, const Bounds& thing) {
  const float brightness = source.color.x + source.color.y + source.color.z;
  // A w of zero marks a directional source; the others are added only with a range above zero, by
  // which the code below divides.
  if (source.place.w == 0) return brightness;
  const Vec3 position = source.place.Xyz();
  const float squared = LengthSquared(Min(Max(position, thing.min), thing.max) - position);
  if (squared >= source.place.w * source.place.w) return 0;
  const float left = 1 - std::sqrt(squared) / source.place.w;
  return brightness * left * left / (1 + squared * source.color.w);
}

}  // namespace

void LightPicker::AddLights(std::span<Light* const> lights, const Frustum& seen, LayerMask layers) {
  for (const Light* light : lights) {
    if ((light->cullingMask & layers) == LayerMask()) continue;
    const Vec3 color = Linear(light->color) * light->intensity;
    const Vec3 position = light->Object().Position();
    if (light->kind == LightKind::Directional) {
      // Turned round, so that it points towards the light.
      sources.push_back({WithW(light->Object().Forward() * -1, 0), WithW(color, 0), light->cullingMask});
    } else if (light->range > 0 && seen.Touches(BoundsOfBall(position, light->range))) {
      // A third of the way out this leaves 2.25 * (2/3)^2 = 1 times the colour. The zero switches
      // off the further weakening that lamps have.
      sources.push_back({WithW(position, light->range), WithW(color * kPointStrength, 0), light->cullingMask});
    }
  }
}

void LightPicker::AddLamps(std::span<const Lamp> lamps, float strength, const Frustum& seen) {
  if (strength <= 0) return;
  for (const Lamp& lamp : lamps) {
    if (lamp.reach <= 0 || !seen.Touches(BoundsOfBall(lamp.position, lamp.reach))) continue;
    sources.push_back({.place = WithW(lamp.position, lamp.reach),
                       .color = WithW(lamp.color * (kLampStrength * strength), kLampWeakening),
                       .baked = true});
  }
}

LightSet LightPicker::Pick(const Bounds& bounds, int layer, For what) const {
  LightSet set;
  std::array<float, LightSet::kMost> slots{};
  const std::span<float> strengths(slots.data(), what == For::Scenery ? slots.size() : kMostForThings);
  for (std::size_t index = 0; index < sources.size(); ++index) {
    const Source& source = sources[index];
    // Scenery goes without baked lamps, but may use all the slots.
    if (!source.layers.Has(layer) || (source.baked && what == For::Scenery)) continue;
    const float strength = StrengthAt(source, bounds);
    // Empty slots hold zero, so they fill up first and in order. After that a stronger source
    // replaces the weakest: 3.5 takes the place of the 2 among 5, 3, 4 and 2. One without strength
    // never gets in, and the result isn't sorted.
    const auto weakest = std::ranges::min_element(strengths);
    if (strength <= *weakest) continue;
    *weakest = strength;
    set.sources[weakest - strengths.begin()] = static_cast<std::uint16_t>(index);
    set.count = std::min(set.count + 1, static_cast<int>(strengths.size()));
  }
  return set;
}
