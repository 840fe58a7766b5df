/*
 * Checks the outline that HullOf draws around the inked part of a picture or of a sheet of
 * pictures. The tests paint discs into the alpha channel, and Room then tells whether a point lies
 * within the hull, in coordinates from 0 to 1 across one picture.
 */
#include "engine/render/InkHull.h"

#include <gtest/gtest.h>

#include "engine/render/Image.h"

namespace {

constexpr int kSide = 64;  // of each picture on the sheet

void Ink(Image& sheet, int x, int y, std::uint8_t alpha) {
  sheet.pixels[(y * sheet.width + x) * Image::kChannels + 3] = alpha;
}

void InkDisc(Image& sheet, int left, int top, float middle, float radius) {
  for (int y = 0; y < kSide; ++y) {
    for (int x = 0; x < kSide; ++x) {
      const Vec2 place{static_cast<float>(x) + 0.5f - middle, static_cast<float>(y) + 0.5f - middle};
      if (place.x * place.x + place.y * place.y < radius * radius) Ink(sheet, left + x, top + y, 255);
    }
  }
}

// Negative if the point lies outside.
float Room(const InkHull& hull, Vec2 point) {
  float room = 1;
  for (std::size_t i = 0; i < hull.size(); ++i) {
    const Vec2 side = hull[(i + 1) % hull.size()] - hull[i];
    const Vec2 place = point - hull[i];
    // This cross product is positive if the point lies on the inner side of this edge. The
    // smallest over all edges decides, which holds for a convex hull whose corners run in one
    // direction.
    room = std::min(room, side.x * place.y - side.y * place.x);
  }
  return room;
}

TEST(InkHull, HoldsWhatAnyPictureOfASheetShowsWithoutItsCorners) {
  Image sheet = Image::Filled(2 * kSide, 2 * kSide, {1, 1, 1, 0});
  InkDisc(sheet, 0, 0, 32, 20);
  InkDisc(sheet, kSide, kSide, 24, 16);
  // An alpha of 8 of 255 is about 0.03, below the faintest 0.1, so it must not pull the hull into
  // the corner.
  Ink(sheet, 1, 1, 8);  // a trace that nobody sees
  const InkHull hull = HullOf(sheet, {.picturesAside = 2, .faintest = 0.1f});

  for (int y = 0; y < kSide; ++y) {
    for (int x = 0; x < kSide; ++x) {
      const auto isInked = [&](int left, int top) { return sheet.At(left + x, top + y).a > 0.1f; };
      const Vec2 place = Vec2{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f} * (1.0f / kSide);
      if (!isInked(0, 0) && !isInked(kSide, kSide)) continue;
      EXPECT_GT(Room(hull, place), 0) << x << ", " << y;
    }
  }
  for (const Vec2 corner : {Vec2{0.15f, 0.15f}, {0.75f, 0.2f}, {0.8f, 0.8f}, {0.2f, 0.75f}}) {
    EXPECT_LT(Room(hull, corner), 0) << corner.x << ", " << corner.y;
  }
}

TEST(InkHull, HasRoomForWhatAShaderMovesButStaysWithinThePicture) {
  Image picture = Image::Filled(kSide, kSide, {1, 1, 1, 0});
  // The disc leaves 1/64 free at each side, about 0.016. A sway of 0.1 would carry the hull beyond
  // the picture if it were not held back.
  InkDisc(picture, 0, 0, 32, 31);
  const InkHull hull = HullOf(picture, {.sway = 0.1f});
  EXPECT_GT(Room(hull, {0.06f, 0.3f}), 0);
  for (const Vec2 corner : hull) {
    EXPECT_GE(std::min(corner.x, corner.y), 0);
    EXPECT_LE(std::max(corner.x, corner.y), 1);
  }
}

}  // namespace
