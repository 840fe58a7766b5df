/*
 * Resamples and blurs grids of opacities. A list of taps says, for each new pixel of a row, which
 * old pixels are mixed and with what weights. One pass applies it along the rows and writes its
 * result transposed, so the second pass works on the former columns and restores the orientation.
 * Resizing and blurring differ only in their taps.
 */
#include "engine/ui/text/Coverage.h"

#include <algorithm>
#include <cmath>

namespace ui {
namespace {

// How one pixel of a new row is mixed from the old row's.
struct Tap {
  int first = 0;
  std::vector<float> weights;
};

// From 5 pixels to 2 the step is 2.5: new pixel 0 takes old pixels 0, 1 and half of 2, with
// weights 0.4, 0.4 and 0.2. Both counts must be above 0, which `Resized` checks.
std::vector<Tap> AreaTaps(int from, int to) {
  const float step = static_cast<float>(from) / static_cast<float>(to);
  std::vector<Tap> taps(to);
  for (int i = 0; i < to; ++i) {
    const float begin = static_cast<float>(i) * step;
    const float end = begin + step;
    taps[i].first = static_cast<int>(begin);
    for (float pixel = std::floor(begin); pixel < end; ++pixel) {
      taps[i].weights.push_back((std::min(end, pixel + 1) - std::max(begin, pixel)) / step);
    }
  }
  return taps;
}

// The new row is longer by `margin` at both ends, so new pixel i is centred on old pixel i -
// margin and its taps start at i - 2 * margin, which is negative near the left end. `deviation` is
// a divisor and must be above 0.
std::vector<Tap> BellTaps(int from, float deviation, int margin) {
  std::vector<float> bell;
  float sum = 0;
  for (int offset = -margin; offset <= margin; ++offset) {
    const float distance = static_cast<float>(offset) / deviation;
    sum += bell.emplace_back(std::exp(-distance * distance / 2));
  }
  // The weights add up to 1, so the inside of a large solid area keeps its opacity.
  for (float& weight : bell) weight /= sum;

  std::vector<Tap> taps;
  for (int i = 0; i < from + 2 * margin; ++i) taps.push_back({i - 2 * margin, bell});
  return taps;
}

// Filters the rows and makes them the columns, so that a second call filters the other way and turns the shape back.
Coverage FilterAndTranspose(const Coverage& source, const std::vector<Tap>& taps) {
  Coverage result{source.height, static_cast<int>(taps.size()), {}};
  result.pixels.reserve(taps.size() * source.height);
  for (const Tap& tap : taps) {
    // Taps beyond the row are dropped without rescaling the rest, so the outside counts as clear
    // and a blur fades out there.
    const int begin = std::max(tap.first, 0);
    const int end = std::min(tap.first + static_cast<int>(tap.weights.size()), source.width);
    for (int y = 0; y < source.height; ++y) {
      // Starting at a half makes the cast below round to the nearest value.
      float sum = 0.5f;
      for (int x = begin; x < end; ++x) sum += tap.weights[x - tap.first] * source.pixels[y * source.width + x];
      result.pixels.push_back(static_cast<uint8_t>(std::min(sum, 255.0f)));
    }
  }
  return result;
}

}  // namespace

Coverage Coverage::Resized(int newWidth, int newHeight) const {
  if (Empty() || newWidth <= 0 || newHeight <= 0) return {};
  return FilterAndTranspose(FilterAndTranspose(*this, AreaTaps(width, newWidth)), AreaTaps(height, newHeight));
}

Coverage Coverage::Blurred(float deviation, int margin) const {
  if (Empty()) return {};
  // `across` lies on its side: its rows are the old columns, so the next taps are made for
  // `height`.
  const Coverage across = FilterAndTranspose(*this, BellTaps(width, deviation, margin));
  return FilterAndTranspose(across, BellTaps(height, deviation, margin));
}

}  // namespace ui
