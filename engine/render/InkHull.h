#pragma once

#include <array>

#include "engine/base/Math.h"

struct Image;

// Eight corners around all that a picture shows, clockwise, in shares of its size. Where many large pictures lie over
// each other, as in smoke, their empty corners would cost nearly as much as the rest.
using InkHull = std::array<Vec2, 8>;

// What of a picture counts as ink.
struct Ink {
  int picturesAside = 1;  // on a sheet, whose pictures get one hull for all
  float faintest = 0;     // alpha, up to which nobody sees it
  float sway = 0;         // by which a shader moves it, in shares of a picture
};

constexpr InkHull kWholePicture{Vec2{0, 0}, {1, 0}, {1, 0}, {1, 1}, {1, 1}, {0, 1}, {0, 1}, {0, 0}};

inline float WidthOf(const InkHull& hull) { return hull[2].x - hull[6].x; }
InkHull HullOf(const Image& image, Ink ink);
