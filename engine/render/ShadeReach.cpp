/*
 * Finds where in a picture the shadows of given boxes may fall. Begin lays a grid of empty blocks
 * over the picture, Add sweeps a caster's box away from the sun and marks the blocks it may
 * darken, and Parts joins the marked blocks into rectangles. Begin comes first for each view, and
 * its panorama must outlive the calls of Add, as only its address is kept.
 */
#include "engine/render/ShadeReach.h"

#include <algorithm>

#include "engine/render/Panorama.h"

namespace {

constexpr int kBlock = 16;     // pixels
constexpr float kLongest = 8;  // metres: a rope across a street takes several boxes
constexpr float kLeastStep = 1;

}  // namespace

// Where the two don't overlap, the width or height is zero or negative: 0 to 16 and 32 to 48 give
// 16 - 32 = -16.
ShadeReach::Part ShadeReach::Part::Within(const Part& other) const {
  const int lowX = std::max(left, other.left);
  const int lowY = std::max(bottom, other.bottom);
  return {lowX, lowY, std::min(left + width, other.left + other.width) - lowX,
          std::min(bottom + height, other.bottom + other.height) - lowY};
}

void ShadeReach::Begin(const ViewPoint& newView, const Panorama& newPanorama) {
  view = newView;
  frustum = Frustum(view);
  panorama = &newPanorama;
  columns = (view.width + kBlock - 1) / kBlock;
  rows = (view.height + kBlock - 1) / kBlock;
  blocks.assign(static_cast<std::size_t>(columns) * rows, 0);
}

void ShadeReach::Add(const Bounds& caster, Vec3 toSun, float length) {
  // The box moves along the light. Below the ground it is hidden.
  const Vec3 size = caster.Size();
  // A box longer than 16 m is cut into slices of at most 8 m, and each comes back here to be cut
  // along its other axes. 20 m give 8, 8 and 4.
  for (int axis = 0; axis < 3; ++axis) {
    if (size[axis] <= kLongest * 2) continue;
    Bounds part = caster;
    for (float from = caster.min[axis]; from < caster.max[axis]; from += kLongest) {
      part.min[axis] = from;
      part.max[axis] = std::min(from + kLongest, caster.max[axis]);
      Add(part, toSun, length);
    }
    return;
  }
  // At least 1 m, or a box without size would never get to the end of the way.
  const float step = std::max({size.x, size.y, size.z, kLeastStep});
  for (float way = 0; way < length; way += step) {
    const Vec3 from = -toSun * way;
    const Vec3 to = -toSun * std::min(way + step, length);
    Bounds swept{caster.min + from, caster.max + from};
    swept.Include({caster.min + to, caster.max + to});
    if (frustum.Touches(swept) && !panorama->Hides(swept)) Mark(swept);
  }
}

void ShadeReach::Mark(const Bounds& box) {
  Vec2 low{1, 1};
  Vec2 high{0, 0};
  for (int corner = 0; corner < 8; ++corner) {
    const Vec3 point{corner & 1 ? box.max.x : box.min.x, corner & 2 ? box.max.y : box.min.y,
                     corner & 4 ? box.max.z : box.min.z};
    const Vec3 seen = view.ToViewport(point);
    if (seen.z < view.nearPlane) {
      low = {0, 0};
      high = {1, 1};
      break;
    }
    low = Min(low, {seen.x, seen.y});
    high = Max(high, {seen.x, seen.y});
  }
  const auto blockOf = [](float share, int pixels, int count) {
    return Clamp(ToInt(std::floor(share * static_cast<float>(pixels))) / kBlock, 0, count - 1);
  };
  const int right = blockOf(high.x, view.width, columns);
  const int top = blockOf(high.y, view.height, rows);
  for (int row = blockOf(low.y, view.height, rows); row <= top; ++row) {
    for (int column = blockOf(low.x, view.width, columns); column <= right; ++column) BlockAt(column, row) = 1;
  }
}

// Reading the marks clears them, so no block lands in two rectangles and a second call finds
// nothing. The last ones may reach past the picture's edge, as blocks are whole: 100 pixels take 7
// blocks, or 112.
std::span<const ShadeReach::Part> ShadeReach::Parts() {
  parts.clear();
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      if (!BlockAt(column, row)) continue;
      int end = column;
      while (end < columns && BlockAt(end, row)) BlockAt(end++, row) = 0;
      // As far up as all of this run goes on.
      int top = row + 1;
      const auto isWhole = [&](int next) {
        for (int i = column; i < end; ++i) {
          if (!BlockAt(i, next)) return false;
        }
        return true;
      };
      for (; top < rows && isWhole(top); ++top) {
        for (int i = column; i < end; ++i) BlockAt(i, top) = 0;
      }
      parts.push_back({column * kBlock, row * kBlock, (end - column) * kBlock, (top - row) * kBlock});
    }
  }
  return parts;
}
