/*
 * Builds an Atmosphere from a sky file and blends two of them. Read starts from the struct's
 * defaults and fills in field by field; Towards starts from a copy of its own light and moves the
 * listed fields towards the other's. Whatever Towards doesn't list keeps this light's value, so a
 * new field that should blend must join one of its lists.
 */
#include "engine/render/Atmosphere.h"

#include <algorithm>

#include "engine/render/ArtJson.h"

namespace {

constexpr std::string_view kKinds[] = {"heaps", "towers", "flocks", "streaks", "lid"};  // as `CloudLayer::Kind`

CloudLayer CloudsOf(const Json& json) {
  const auto* const kind = std::ranges::find(kKinds, json["kind"].AsText());
  CloudLayer layer;
  // The position in the list becomes the enum's value, so both must keep the same order: "flocks"
  // is at 2 and gives Kind::Flocks. An unknown name leaves the layer at Heaps.
  if (kind != std::end(kKinds)) layer.kind = static_cast<CloudLayer::Kind>(kind - kKinds);
  layer.turn = json["turn"].AsFloat();
  layer.height = json["height"].AsFloat(layer.height);
  layer.density = json["density"].AsFloat(layer.density);
  layer.color = TripleOf(json["colour"]);
  layer.shade = TripleOf(json["shade"]);
  return layer;
}

}  // namespace

std::optional<Atmosphere> Atmosphere::Read(const std::string& file) {
  const std::optional<Json> json = ReadArtJson(file);
  if (!json) return std::nullopt;
  const Json& sky = (*json)["sky"];
  const Json& sun = (*json)["sun"];
  const Json& haze = (*json)["fog"];

  Atmosphere air;
  air.skyTop = TripleOf(sky["top"]);
  air.skyHorizon = TripleOf(sky["horizon"]);
  air.skyBelow = TripleOf(sky["below"]);
  air.stars = sky["stars"].AsFloat();
  for (const Json& layer : (*json)["clouds"].AsList()) air.clouds.push_back(CloudsOf(layer));

  // A direction must be mirrored as positions are, so PointOf reads it and not TripleOf, which
  // serves the colours.
  air.toSun = Normalize(PointOf(sun["direction"]));
  air.sunColor = TripleOf(sun["colour"]);
  air.sunGlow = TripleOf(sun["glow"]);
  air.sunDegrees = sun["size"].AsFloat(air.sunDegrees);
  air.shadowRange = (*json)["shadow_range"].AsFloat(air.shadowRange);

  air.ambientAbove = TripleOf((*json)["ambient"]["above"]);
  air.ambientBelow = TripleOf((*json)["ambient"]["below"]);

  air.hazeColor = TripleOf(haze["colour"]);
  air.hazeStart = haze["start"].AsFloat();
  air.hazeDensity = haze["density"].AsFloat();
  air.hazeHeight = haze["height"].AsFloat(air.hazeHeight);
  air.hazeMost = haze["most"].AsFloat();

  air.glowPaint = (*json)["glow"]["paint"].AsFloat();
  air.glowShine = (*json)["glow"]["shine"].AsFloat();
  air.lamps = (*json)["lamps"].AsFloat();
  air.bloom = (*json)["bloom"].AsFloat();
  air.snow = (*json)["snow"].AsFloat();
  air.wet = (*json)["wet"].AsFloat();
  air.gale = (*json)["gale"].AsFloat();
  air.storm = (*json)["storm"].AsFloat();
  return air;
}

Atmosphere Atmosphere::Towards(const Atmosphere& other, float share) const {
  Atmosphere mixed = *this;
  for (Vec3 Atmosphere::*const part :
       {&Atmosphere::skyTop, &Atmosphere::skyHorizon, &Atmosphere::skyBelow, &Atmosphere::toSun, &Atmosphere::sunColor,
        &Atmosphere::sunGlow, &Atmosphere::ambientAbove, &Atmosphere::ambientBelow, &Atmosphere::hazeColor}) {
    mixed.*part = Lerp(this->*part, other.*part, share);
  }
  // A blend of two unit vectors comes out too short: halfway between (1, 0, 0) and (0, 1, 0) its
  // length is about 0.71.
  mixed.toSun = Normalize(mixed.toSun);
  for (float Atmosphere::*const part :
       {&Atmosphere::stars, &Atmosphere::sunDegrees, &Atmosphere::shadowRange, &Atmosphere::hazeStart,
        &Atmosphere::hazeDensity, &Atmosphere::hazeHeight, &Atmosphere::hazeMost, &Atmosphere::glowPaint,
        &Atmosphere::glowShine, &Atmosphere::lamps, &Atmosphere::bloom, &Atmosphere::snow, &Atmosphere::wet,
        &Atmosphere::gale, &Atmosphere::storm}) {
    mixed.*part = Lerp(this->*part, other.*part, share);
  }
  // Layers are paired by their position, as far as the shorter list goes. From three layers
  // towards two, the third keeps its own colours and density, and there are still three.
  for (std::size_t i = 0; i < std::min(clouds.size(), other.clouds.size()); ++i) {
    mixed.clouds[i].color = Lerp(clouds[i].color, other.clouds[i].color, share);
    mixed.clouds[i].shade = Lerp(clouds[i].shade, other.clouds[i].shade, share);
    mixed.clouds[i].density = Lerp(clouds[i].density, other.clouds[i].density, share);
  }
  return mixed;
}
