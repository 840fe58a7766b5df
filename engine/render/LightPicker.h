#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <tuple>
#include <vector>

#include "engine/render/Atmosphere.h"
#include "engine/render/Frustum.h"
#include "engine/scene/LayerMask.h"

class Light;

// The few lights that one thing is drawn with, as places in a `LightPicker`.
struct LightSet {
  static constexpr int kMost = 12;  // as in Lamps.glsl

  int count = 0;
  std::array<std::uint16_t, kMost> sources{};

  bool operator==(const LightSet&) const = default;
  bool operator<(const LightSet& other) const {
    return std::tie(count, sources) < std::tie(other.count, other.sources);
  }
};

// Gathers the lights and lamps that reach into a picture, and finds for each thing those that matter most.
class LightPicker {
 public:
  // As the shaders take it.
  struct Source {
    Vec4 place;  // a position and its reach, or the direction to the light and 0
    Vec4 color;  // linear; w is how much it also weakens with the square of the distance
    LayerMask layers = LayerMask::All();
    bool baked = false;  // the scenery has it already

    bool operator==(const Source&) const = default;
  };

  void Clear() { sources.clear(); }
  void Add(const Source& source) { sources.push_back(source); }
  // Those that shine on some of the layers.
  void AddLights(std::span<Light* const> lights, const Frustum& seen, LayerMask layers = LayerMask::All());
  void AddLamps(std::span<const Lamp> lamps, float strength, const Frustum& seen);

  // A person or car takes the four that matter most. The scenery is large, and so takes more; it has the lamps already.
  enum class For { Thing, Scenery };
  LightSet Pick(const Bounds& bounds, int layer, For what) const;
  const Source& At(int index) const { return sources[index]; }
  std::span<const Source> All() const { return sources; }

  bool operator==(const LightPicker&) const = default;

 private:
  std::vector<Source> sources;
};
