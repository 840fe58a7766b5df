/*
 * Reads a layer mask from a number or from layer names, and writes it as a number.
 */
#include "engine/scene/LayerMask.h"

#include "engine/base/Text.h"
#include "engine/scene/World.h"

bool FromText(std::string_view text, LayerMask& value) {
  if (FromText(text, value.bits)) return true;
  LayerMask mask;
  for (std::string_view word : Words(text)) {
    const bool takesOut = word.starts_with('-');
    if (takesOut) word.remove_prefix(1);
    const int layer = Objects().LayerNamed(word);
    if (layer < 0 && word != "all") return false;
    const LayerMask named = layer < 0 ? LayerMask::All() : LayerMask::Of({layer});
    // Words count from left to right: "all -Layer_Sky" is everything but that layer, while
    // "-Layer_Sky all" is everything.
    mask = takesOut ? mask & ~named : mask | named;
  }
  value = mask;
  return true;
}

std::string ToText(LayerMask value) { return ToText(value.bits); }
