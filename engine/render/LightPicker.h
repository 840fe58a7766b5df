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
  static constexpr int kMost = 4;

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
  // Those that shine on some of the layers.
  void AddLights(std::span<Light* const> lights, const Frustum& seen, LayerMask layers = LayerMask::All());
  void AddLamps(std::span<const Lamp> lamps, float strength, const Frustum& seen);

  enum class Lamps { Baked, Wanted };
  LightSet Pick(const Bounds& thing, int layer, Lamps lamps) const;
  const Source& At(int index) const { return sources[index]; }
  int Count() const { return static_cast<int>(sources.size()); }

  bool operator==(const LightPicker&) const = default;

 private:
  std::vector<Source> sources;
};
