/*
 * Finds an eight-sided outline around the visible pixels of a picture, or of all pictures on a
 * sheet laid over each other. `HullOf` collects how far ink reaches in eight directions, widens
 * this by the sway and cuts the corners from neighbouring limits.
 */
#include "engine/render/InkHull.h"

#include <algorithm>

#include "engine/render/Image.h"

namespace {

// How far ink reaches, upright and slanting, in shares of a picture.
struct Reach {
  // Each pair starts the wrong way round, so that the first point sets both. Without ink they stay
  // so, and right remains less than left unless the sway is large.
  float left = 1, right = 0, top = 1, bottom = 0;
  float leastSum = 2, mostSum = 0;                 // of x and y
  float leastDifference = 1, mostDifference = -1;  // x without y

  void Include(float x, float y) {
    left = std::min(left, x);
    right = std::max(right, x);
    top = std::min(top, y);
    bottom = std::max(bottom, y);
    leastSum = std::min(leastSum, x + y);
    mostSum = std::max(mostSum, x + y);
    leastDifference = std::min(leastDifference, x - y);
    mostDifference = std::max(mostDifference, x - y);
  }

  void Widen(float room) {
    left = std::max(left - room, 0.0f);
    right = std::min(right + room, 1.0f);
    top = std::max(top - room, 0.0f);
    bottom = std::min(bottom + room, 1.0f);
    // Both x and y may move by the room, so their sum changes by up to twice as much. The limit
    // keeps the slanting edge from passing the box's corner.
    leastSum = std::max(leastSum - 2 * room, left + top);
    mostSum = std::min(mostSum + 2 * room, right + bottom);
    leastDifference = std::max(leastDifference - 2 * room, left - bottom);
    mostDifference = std::min(mostDifference + 2 * room, right - top);
  }
};

}  // namespace

InkHull HullOf(const Image& image, Ink ink) {
  Reach reach;
  const int aside = ink.picturesAside;
  const int width = image.width / aside;
  const int height = image.height / aside;
  const int faintest = ToInt(ink.faintest * 255);
  const auto hasInk = [&](int x, int y) {
    return image.pixels[(y * image.width + x) * Image::kChannels + 3] > faintest;
  };
  for (int y = 0; y < height * aside; ++y) {
    for (int picture = 0; picture < aside; ++picture) {
      int first = picture * width;
      int end = first + width;
      while (first < end && !hasInk(first, y)) ++first;
      while (first < end && !hasInk(end - 1, y)) --end;
      if (first == end) continue;
      // Only the outermost ink of a row can widen the hull. Pixels have a size, so both edges
      // count: ink in columns 1 and 2 of 4 reaches from 0.25 to 0.75.
      for (const int x : {first - picture * width, end - picture * width}) {
        for (const int side : {y % height, y % height + 1}) {
          reach.Include(static_cast<float>(x) / static_cast<float>(width),
                        static_cast<float>(side) / static_cast<float>(height));
        }
      }
    }
  }
  reach.Widen(ink.sway);
  // The names must keep the order of the fields in `Reach`.
  const auto [left, right, top, bottom, leastSum, mostSum, leastDifference, mostDifference] = reach;
  // Each corner is where a slanting edge meets an upright or level one. Ink that fills the picture
  // gives `kWholePicture`.
  return {Vec2{leastSum - top, top},      {mostDifference + top, top}, {right, right - mostDifference},
          {right, mostSum - right},       {mostSum - bottom, bottom},  {leastDifference + bottom, bottom},
          {left, left - leastDifference}, {left, leastSum - left}};
}
