#pragma once

#include <cstdint>
#include <vector>

namespace ui {

// A shape as a grid of opacities, top row first: a letter or an icon.
struct Coverage {
  int width = 0;
  int height = 0;
  std::vector<uint8_t> pixels;

  bool Empty() const { return pixels.empty(); }
  // The same shape on another grid; each new pixel is the mean of the area that it covers.
  Coverage Resized(int newWidth, int newHeight) const;
  // Blurred by a bell curve of that deviation, on a grid that is larger by `margin` on every side.
  Coverage Blurred(float deviation, int margin) const;
};

}  // namespace ui
