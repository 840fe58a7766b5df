#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Math.h"

// A panorama of clouds, as art/city/clouds.py draws them.
struct CloudLayer {
  enum class Kind { Heaps, Towers, Flocks, Streaks, Lid };

  Kind kind = Kind::Heaps;
  float turn = 0;  // in circles
  float height = 1;
  float density = 1;
  Vec3 color{1, 1, 1};  // in full light
  Vec3 shade{0.5f, 0.5f, 0.5f};

  bool operator==(const CloudLayer&) const = default;
};

// The light of a place at a time of day. Colours are linear and may exceed 1. As it stands: a neutral, clear day.
struct Atmosphere {
  Vec3 skyTop{0.10f, 0.26f, 0.70f};
  Vec3 skyHorizon{0.58f, 0.78f, 0.98f};
  Vec3 skyBelow{0.45f, 0.55f, 0.62f};
  float stars = 0;
  std::vector<CloudLayer> clouds;  // at most three, the farthest first

  Vec3 toSun{-0.40f, 0.70f, -0.59f};  // at night the moon
  Vec3 sunColor{1.60f, 1.48f, 1.28f};
  Vec3 sunGlow{0.50f, 0.42f, 0.30f};
  float sunDegrees = 1;
  float shadowRange = 190;  // half the width of the area around the origin in which scenery casts shadows

  Vec3 ambientAbove{0.56f, 0.62f, 0.74f};
  Vec3 ambientBelow{0.36f, 0.33f, 0.31f};

  Vec3 hazeColor{0.45f, 0.68f, 0.98f};
  float hazeStart = 100;
  float hazeDensity = 0;
  float hazeHeight = 900;  // over which it thins out
  float hazeMost = 0.6f;

  float glowPaint = 0.9f;  // how much of the daylight lamps and signs show
  float glowShine = 0.4f;  // their own light, and that of windows
  float lamps = 0;         // strength of the lamps' light
  float bloom = 0;

  float snow = 0;   // how much of it lies on the scenery, 0 to 1
  float wet = 0;    // how much rain stands on its ground
  float gale = 0;   // how much the wind whips up the sea
  float storm = 0;  // how much of the snow is in the air, driven by the wind

  bool operator==(const Atmosphere&) const = default;

  // On the way from this light to that one, 0 to 1. The clouds take its colours, but stay of their kinds.
  Atmosphere Towards(const Atmosphere& other, float share) const;

  // Reads a sky file of the packed folder ("art/city/sky_Dusk.json"); logs and gives none if it can't.
  static std::optional<Atmosphere> Read(const std::string& file);
};

// A lamp whose light the scenery has baked in; it lights whatever else comes near.
struct Lamp {
  Vec3 position;
  Vec3 color;
  float reach = 0;
};

// Weather on top of the atmosphere's haze: grows evenly from `start` and hides everything from `end` on.
struct Fog {
  bool enabled = false;
  Color color{0.5f, 0.5f, 0.5f, 1};
  float start = 0;
  float end = 300;

  bool operator==(const Fog&) const = default;
};
