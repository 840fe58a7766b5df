#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

// A set of the 32 layers. The default is empty.
struct LayerMask {
  static constexpr int kLayers = 32;

  std::uint32_t bits = 0;

  static constexpr LayerMask All() { return {~0u}; }
  static constexpr LayerMask Of(std::initializer_list<int> layers) {
    LayerMask mask;
    for (const int layer : layers) mask.bits |= 1u << layer;
    return mask;
  }

  constexpr bool Has(int layer) const { return layer >= 0 && layer < kLayers && (bits >> layer & 1) != 0; }
  constexpr LayerMask operator|(LayerMask o) const { return {bits | o.bits}; }
  constexpr LayerMask operator&(LayerMask o) const { return {bits & o.bits}; }
  constexpr LayerMask operator~() const { return {~bits}; }
  bool operator==(const LayerMask&) const = default;
};

// The names of layers, separated by blanks; "all" for every one; "-Layer_Sky" takes one out again. Or one number: the
// bits.
bool FromText(std::string_view text, LayerMask& value);
std::string ToText(LayerMask value);
