#pragma once

#include <array>

#include "engine/scene/LayerMask.h"

// Which layers touch each other: solid ones push, triggers report. Rays and overlap queries don't ask it.
class LayerTable {
 public:
  static LayerTable AllTouching() {
    LayerTable table;
    table.rows.fill(LayerMask::All());
    return table;
  }

  // Holds both ways round.
  void Allow(int layer, int other) {
    rows.at(layer) = rows.at(layer) | LayerMask::Of({other});
    rows.at(other) = rows.at(other) | LayerMask::Of({layer});
  }

  LayerMask TouchedBy(int layer) const { return layer >= 0 && layer < LayerMask::kLayers ? rows[layer] : LayerMask(); }

 private:
  std::array<LayerMask, LayerMask::kLayers> rows{};
};
