#include "engine/render/TriangleSieve.h"

#include <algorithm>
#include <array>

namespace {

constexpr int kCellSize = 4;
constexpr float kCellSpan = kCellSize - 1;  // from its first pixel's middle to its last
constexpr float kLeastCoveringArea = 40;    // in pixels; smaller triangles hardly ever fill a cell
// Room for the renderer's own rounding: in pixels, and as a share of the depth.
constexpr float kSlack = 1.0f / 32;
constexpr float kDepthSlack = 1.002f;

// Twice the area on the screen; positive if the corners run anticlockwise.
float DoubleArea(Vec3 a, Vec3 b, Vec3 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

// Both for numbers above -1 that fit an int, and much quicker than the library's.
int Below(float value) { return static_cast<int>(value + 1) - 1; }
int Above(float value) { return Below(value) + 1; }

// The whole numbers between two limits, as far as they lie from 0 to `count` - 1.
struct Span {
  int first;
  int last;

  Span(float low, float high, float count)
      : first(Above(std::clamp(low, -0.5f, count))), last(Below(std::clamp(high, -0.5f, count - 0.5f))) {}
  bool IsEmpty() const { return first > last; }
};

}  // namespace

void TriangleSieve::Begin(const ViewPoint& view, Vec2 pixels, float nearestDepth, float speck, float newLowest) {
  lowest = newLowest;
  size = pixels;
  const Vec2 half = view.HalfSizeAt(1);
  speckPixels = speck;
  metresPerPixel = 2 * half.y / size.y;
  eye = view.position;
  forward = view.forward;
  nearPlane = nearestDepth;
  // So that the pixels' middles fall on whole numbers.
  toPixelX = view.right * (size.x / 2 / half.x) + forward * ((size.x - 1) / 2);
  toPixelY = view.up * (size.y / 2 / half.y) + forward * ((size.y - 1) / 2);

  columns = (ToInt(size.x) + kCellSize - 1) / kCellSize;
  rows = (ToInt(size.y) + kCellSize - 1) / kCellSize;
  cells.assign(static_cast<std::size_t>(columns) * rows, 0);
}

float TriangleSieve::SpeckAt(float depth) const {
  const float side = std::max(depth, 0.0f) * metresPerPixel;
  return speckPixels * side * side;
}

inline Vec3 TriangleSieve::Project(Vec3 point) const {
  const Vec3 offset = point - eye;
  const float depth = Dot(offset, forward);
  if (!(depth > nearPlane)) return {0, 0, -1};
  const float closeness = 1 / depth;
  return {Dot(offset, toPixelX) * closeness, Dot(offset, toPixelY) * closeness, closeness};
}

void TriangleSieve::Sift(std::span<const Vec3> positions, std::span<const std::uint32_t> indices, Surface surface,
                         std::vector<std::uint32_t>& kept) {
  // In a loop of its own the processor waits for many positions at once.
  projected.resize(indices.size());
  std::ranges::transform(indices, projected.begin(), [&](std::uint32_t index) { return Project(positions[index]); });

  for (std::size_t first = 0; first < indices.size(); first += 3) {
    const Vec3 a = projected[first];
    const Vec3 b = projected[first + 1];
    const Vec3 c = projected[first + 2];
    bool hides = surface.opaque;
    if (lowest > -kInfinity) {
      const auto isLow = [&](std::uint32_t index) { return positions[index].y < lowest; };
      const auto low = std::ranges::count_if(indices.subspan(first, 3), isLow);
      if (low == 3) continue;
      hides = hides && low == 0;
    }
    // One that the near plane cuts is left to the renderer.
    if (a.z > 0 && b.z > 0 && c.z > 0) {
      const float area = DoubleArea(a, b, c) / 2;
      if ((area > 0 && !surface.twoSided) || std::abs(area) < speckPixels) continue;
      if (HidesOnScreen(Min(a, Min(b, c)), Max(a, Max(b, c)))) continue;
      if (hides && std::abs(area) > kLeastCoveringArea) Cover(a, area > 0 ? b : c, area > 0 ? c : b);
    }
    for (std::size_t corner = first; corner < first + 3; ++corner) kept.push_back(indices[corner]);
  }
}

bool TriangleSieve::Hides(const Bounds& box) const {
  Bounds onScreen;
  for (const float x : {box.min.x, box.max.x}) {
    for (const float y : {box.min.y, box.max.y}) {
      for (const float z : {box.min.z, box.max.z}) onScreen.Include(Project({x, y, z}));
    }
  }
  return onScreen.min.z > 0 && HidesOnScreen(onScreen.min, onScreen.max);
}

inline bool TriangleSieve::HidesOnScreen(Vec3 low, Vec3 high) const {
  const Span across(low.x - kSlack, high.x + kSlack, size.x);
  const Span up(low.y - kSlack, high.y + kSlack, size.y);
  if (across.IsEmpty() || up.IsEmpty()) return true;

  const float closest = high.z * kDepthSlack;
  for (int row = up.first / kCellSize; row <= up.last / kCellSize; ++row) {
    for (int column = across.first / kCellSize; column <= across.last / kCellSize; ++column) {
      if (cells[row * columns + column] <= closest) return false;
    }
  }
  return true;
}

// The corners run anticlockwise. A cell counts with the farthest of its pixels, and only if all of them are inside.
void TriangleSieve::Cover(Vec3 a, Vec3 b, Vec3 c) {
  const Vec3 normal = Cross(b - a, c - a);
  const Vec2 slope{-normal.x / normal.z, -normal.y / normal.z};
  const float toFarthest = (std::min(slope.x, 0.0f) + std::min(slope.y, 0.0f)) * kCellSpan;
  const std::array<std::array<Vec3, 2>, 3> edges{{{a, b}, {b, c}, {c, a}}};
  const auto cellsWithin = [](float low, float high, int count) {
    return Span((low + kSlack) / kCellSize, (high - kSlack - kCellSpan) / kCellSize, static_cast<float>(count));
  };

  const Span up = cellsWithin(std::min({a.y, b.y, c.y}), std::max({a.y, b.y, c.y}), rows);
  for (int row = up.first; row <= up.last; ++row) {
    const float bottom = static_cast<float>(row * kCellSize);
    float left = -kInfinity;
    float right = kInfinity;
    for (const auto& [from, to] : edges) {
      if (from.y == to.y) continue;
      const float lean = (to.x - from.x) / (to.y - from.y);
      const float below = from.x + lean * (bottom - kSlack - from.y);
      const float above = below + lean * (kCellSpan + 2 * kSlack);
      if (to.y > from.y) {
        right = std::min({right, below, above});
      } else {
        left = std::max({left, below, above});
      }
    }

    const Span across = cellsWithin(left, right, columns);
    const float atLeftRim = a.z - slope.x * a.x + slope.y * (bottom - a.y) + toFarthest;
    for (int column = across.first; column <= across.last; ++column) {
      float& cell = cells[row * columns + column];
      cell = std::max(cell, atLeftRim + slope.x * static_cast<float>(column * kCellSize));
    }
  }
}
