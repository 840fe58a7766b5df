/*
 * Beats a dent into a mesh by changing its geometry. Beat makes a Pit and Scratches from one blow,
 * gathers the triangles near it, cuts them along folds and scratch edges, then moves, turns and
 * darkens the corners of those inside. The cuts come first because each piece is then treated as
 * lying on one slope, judged by its middle. Vertices are only appended on the way, so old indices
 * stay valid until DropUnused packs the arrays at the end.
 */
#include "game/modes/racing/car/Dents.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <utility>
#include <vector>

#include "engine/base/Random.h"
#include "engine/render/Mesh.h"

namespace Dents {

namespace {

constexpr float kDepth = 0.2f;  // metres
constexpr std::size_t kSides = 4;
// The sides, one slope that ends the pit towards the inside of the car, and one that spares the
// metal beside the wheels. The constructor of Pit fills exactly this many.
constexpr std::size_t kSlopes = kSides + 2;

using Triangle = std::array<std::uint32_t, 3>;

// How deep metal lies in a dent, from its rim, 0, to its middle, 1, if this slope is the lowest there.
struct Slope {
  // Points to where the dent gets deeper; its length is the gain in depth per metre.
  Vec3 rise;
  float start = 0;

  float At(Vec3 place) const { return Dot(rise, place) + start; }
};

// A pit with flat sides that meet in sharp folds. All that lies behind one another goes in together, as a lamp and its
// frame.
class Pit {
 public:
  Pit(const Mesh& body, const Blow& blow) : middle(blow.point) {
    constexpr float kWheelTop = 0.9f;  // beside a wheel the metal keeps its place, or the wheel would stand alone
    constexpr float kBehind = 0.5f;    // metres
    const Vec3 toMiddle = body.LocalBounds().Center() - blow.point;
    // Only the signs come from the body, so the push goes along one of four slanting directions,
    // each of them downwards.
    inwards = Normalize(Vec3{std::copysign(0.6f, toMiddle.x), -0.5f, std::copysign(0.6f, toMiddle.z)});
    // From 0.08 m at no force to 0.2 m at full force.
    push = inwards * (kDepth * Lerp(0.4f, 1.0f, blow.force));
    reach = Lerp(0.35f, 0.7f, blow.force);
    // Seeded by the height of the blow, so the same blow folds the metal the same way every time.
    // A negative height must lose its sign before it becomes unsigned.
    RandomGenerator chance(static_cast<std::uint64_t>(std::abs(blow.point.y) * 1e4f));
    const Vec3 right = Normalize(Cross(Vec3::Up, inwards));
    const Vec3 up = Cross(inwards, right);
    for (std::size_t i = 0; i < kSides; ++i) {
      // Quarter turns, each shifted by up to 22.5 degrees. Neighbours thus stay 45 to 135 degrees
      // apart, and the four sides always close round the middle.
      const float angle = (static_cast<float>(i) + chance.Range(-0.25f, 0.25f)) * (2 * kPi / kSides) + 0.6f;
      // Depth is 1 at the middle and falls to 0 at 0.6 to 1 times the reach: with a reach of 0.5
      // and a share of 0.8, the rim is 0.4 m away.
      AddSlope((right * std::cos(angle) + up * std::sin(angle)) / (-reach * chance.Range(0.6f, 1.0f)), 1);
    }
    AddSlope(inwards / -kBehind, 1);
    // Tied to height and not to the blow, so it bypasses AddSlope: 0 up to y = 0.63, and 1 from y
    // = 0.9.
    slopes[count++] = {Vec3::Up / (kWheelTop * 0.3f), -0.7f / 0.3f};
  }

  std::size_t Lowest(Vec3 place) const {
    std::size_t lowest = 0;
    for (std::size_t i = 1; i < kSlopes; ++i) {
      if (slopes[i].At(place) < slopes[lowest].At(place)) lowest = i;
    }
    return lowest;
  }
  float Depth(Vec3 place) const { return std::clamp(slopes[Lowest(place)].At(place), 0.0f, 1.0f); }
  Vec3 Beaten(Vec3 place) const { return place + push * Depth(place); }
  Vec3 Turned(Vec3 normal, std::size_t slope) const {
    const Vec3 rise = slopes[slope].rise;
    // A normal turns by the inverse transpose of the push, or it would no longer stand upright on
    // the moved face. For forces up to 1 the divisor does not go below 0.6.
    return Normalize(normal - rise * (Dot(push, normal) / (1 + Dot(rise, push))));
  }
  bool MayReach(const Mesh& body, const Triangle& corners) const {
    Bounds around;
    for (const std::uint32_t corner : corners) around.Include(body.positions[corner]);
    const Vec3 nearest{std::clamp(middle.x, around.min.x, around.max.x),
                       std::clamp(middle.y, around.min.y, around.max.y),
                       std::clamp(middle.z, around.min.z, around.max.z)};
    // A coarse test on the box around the triangle, so a large one passes even if its corners are
    // all far off. Beat copies those that fail unchanged.
    return Distance(nearest, middle) < reach * 2;
  }

  std::array<Slope, kSlopes> slopes;

 private:
  // Picks the start that makes the slope give `atMiddle` at the point of the blow.
  void AddSlope(Vec3 rise, float atMiddle) { slopes[count++] = {rise, atMiddle - Dot(rise, middle)}; }

  Vec3 middle, inwards, push;
  float reach = 0;
  std::size_t count = 0;
};

// Appends to every list in use and leaves empty ones empty, so one index fits them all. A share of
// 0 makes a plain copy.
std::uint32_t AddBetween(Mesh& body, std::uint32_t from, std::uint32_t to, float share) {
  const auto add = [&](auto& values) {
    if (!values.empty()) values.push_back(LerpUnclamped(values[from], values[to], share));
  };
  add(body.positions);
  add(body.normals);
  add(body.colors);
  add(body.bakedLight);
  add(body.uvs);
  return static_cast<std::uint32_t>(body.positions.size() - 1);
}

float Size(const Mesh& body, const Triangle& corners) {
  Bounds around;
  for (const std::uint32_t corner : corners) around.Include(body.positions[corner]);
  return Length(around.max - around.min);
}

// Parts the larger triangles where `height` is 0, if `matters` there.
void Cut(Mesh& body, std::vector<Triangle>& triangles, const auto& height, const auto& matters) {
  constexpr float kAlmost = 0.05f;
  constexpr float kSmall = 0.09f;  // metres
  // Taken before the loop, as the pieces appended below already lie on one side of this cut.
  const std::size_t count = triangles.size();
  for (std::size_t i = 0; i < count; ++i) {
    Triangle corners = triangles[i];
    std::array<float, 3> heights{};
    for (std::size_t k = 0; k < 3; ++k) heights[k] = height(body.positions[corners[k]]);
    const auto above = std::ranges::count_if(heights, [](float value) { return value > 0; });
    if (above == 0 || above == 3 || Size(body, corners) < kSmall) continue;
    // The first is alone on its side.
    const auto isAlone = [&](std::size_t k) { return (heights[k] > 0) == (above == 1); };
    const std::size_t alone = isAlone(0) ? 0 : isAlone(1) ? 1 : 2;
    // Rotating keeps the winding, where a swap would turn the face inside out.
    std::ranges::rotate(corners, corners.begin() + static_cast<std::ptrdiff_t>(alone));
    std::ranges::rotate(heights, heights.begin() + static_cast<std::ptrdiff_t>(alone));
    // The share of the edge at which the height reaches 0: heights of 3 and -1 give 0.75. The two
    // lie on different sides, so the divisor is not 0.
    const float toNext = heights[0] / (heights[0] - heights[1]);
    const float toLast = heights[0] / (heights[0] - heights[2]);
    // A cut that hugs the lone corner or the opposite edge would leave only a sliver.
    if (std::max(toNext, toLast) < kAlmost || std::min(toNext, toLast) > 1 - kAlmost) continue;
    const auto place = [&](std::size_t to, float share) {
      return LerpUnclamped(body.positions[corners[0]], body.positions[corners[to]], share);
    };
    if (!matters(place(1, toNext)) && !matters(place(2, toLast))) continue;
    const std::uint32_t next = AddBetween(body, corners[0], corners[1], toNext);
    const std::uint32_t last = AddBetween(body, corners[0], corners[2], toLast);
    // The tip keeps the old place in the list, and the four-sided rest becomes two triangles.
    triangles[i] = {corners[0], next, last};
    triangles.push_back({next, corners[1], corners[2]});
    triangles.push_back({next, corners[2], last});
  }
}

void CutAlongFolds(Mesh& body, std::vector<Triangle>& triangles, const Pit& pit) {
  constexpr float kNear = 1e-3f;
  for (std::size_t i = 0; i < kSlopes; ++i) {
    const Slope& slope = pit.slopes[i];
    // On a fold two slopes are equal but for rounding, so a point there needs this margin to count
    // for both.
    const auto isLowest = [&](Vec3 place) { return slope.At(place) < pit.slopes[pit.Lowest(place)].At(place) + kNear; };
    // First the rim, where this slope reaches 0; then its folds with the slopes before it, so that
    // each pair is cut once.
    Cut(
        body, triangles, [&](Vec3 place) { return slope.At(place); }, isLowest);
    for (std::size_t k = 0; k < i; ++k) {
      Cut(
          body, triangles, [&](Vec3 place) { return slope.At(place) - pit.slopes[k].At(place); },
          [&](Vec3 place) { return isLowest(place) && slope.At(place) > 0; });
    }
  }
}

// What it scraped along: straight lines down to the primer.
class Scratches {
 public:
  explicit Scratches(const Blow& blow) : across(Normalize(Vec3{std::copysign(0.5f, blow.point.x), 0.8f, 0.3f})) {
    // A harder blow spreads the scratches: at a force of 0.5 they start at -0.03, 0.02 and 0.085 m
    // from the point.
    for (std::size_t i = 0; i < starts.size(); ++i) starts[i] = Dot(across, blow.point) + kApart[i] * blow.force;
  }

  void Cut(Mesh& body, std::vector<Triangle>& triangles, const Pit& pit) const {
    const auto isInside = [&](Vec3 place) { return pit.Depth(place) > kRim; };
    for (const float start : starts) {
      // Both edges are cut, so that the middle of a piece can tell Has whether it belongs to the
      // scratch.
      for (const float edge : {start, start + kWidth}) {
        Dents::Cut(
            body, triangles, [&](Vec3 place) { return Dot(across, place) - edge; }, isInside);
      }
    }
  }
  bool Has(Vec3 place, const Pit& pit) const {
    const float height = Dot(across, place);
    return pit.Depth(place) > kRim &&
           std::ranges::any_of(starts, [&](float start) { return height > start && height < start + kWidth; });
  }

 private:
  static constexpr float kWidth = 0.014f;  // metres
  static constexpr float kRim = 0.12f;
  static constexpr std::array kApart{-0.06f, 0.04f, 0.17f};  // metres

  Vec3 across;
  std::array<float, kApart.size()> starts{};
};

// Forgets the corners that no triangle has any more.
void DropUnused(Mesh& body) {
  constexpr auto kNone = static_cast<std::uint32_t>(-1);
  // New place by old index, while `used` holds the old index by new place: indices 5, 2, 5 become
  // 0, 1, 0, with `used` as 5, 2.
  std::vector<std::uint32_t> places(body.positions.size(), kNone);
  std::vector<std::uint32_t> used;
  for (std::uint32_t& index : body.indices) {
    if (places[index] == kNone) {
      places[index] = static_cast<std::uint32_t>(used.size());
      used.push_back(index);
    }
    index = places[index];
  }
  const auto keep = [&](auto& values) {
    if (values.empty()) return;
    // A separate copy, because `used` is in no particular order and moving values in place could
    // overwrite some still to be read.
    auto kept = values;
    kept.resize(used.size());
    for (std::size_t i = 0; i < used.size(); ++i) kept[i] = values[used[i]];
    values = std::move(kept);
  };
  keep(body.positions);
  keep(body.normals);
  keep(body.colors);
  keep(body.bakedLight);
  keep(body.uvs);
}

}  // namespace

void Beat(Mesh& body, const Blow& blow) {
  constexpr float kSoot = 0.75f;
  constexpr Vec3 kPrimer{0.09f, 0.085f, 0.08f};
  const Pit pit(body, blow);
  const Scratches scratches(blow);
  std::vector<std::uint32_t> indices;
  for (SubMesh& subMesh : body.subMeshes) {
    const std::size_t first = indices.size();
    std::vector<Triangle> beaten;
    // Reads the old index list, which stays whole until all submeshes are done; only then may the
    // new one replace it.
    for (int i = subMesh.firstIndex; i < subMesh.firstIndex + subMesh.indexCount; i += 3) {
      const Triangle corners{body.indices[i], body.indices[i + 1], body.indices[i + 2]};
      if (pit.MayReach(body, corners)) {
        beaten.push_back(corners);
      } else {
        indices.insert(indices.end(), corners.begin(), corners.end());
      }
    }
    CutAlongFolds(body, beaten, pit);
    scratches.Cut(body, beaten, pit);
    for (Triangle& corners : beaten) {
      const Vec3 middle = (body.positions[corners[0]] + body.positions[corners[1]] + body.positions[corners[2]]) / 3;
      // Pieces outside the pit keep their shared vertices, and so their smooth shading.
      if (pit.Depth(middle) > 0) {
        const std::size_t slope = pit.Lowest(middle);
        const bool isScratched = scratches.Has(middle, pit);
        for (std::uint32_t& corner : corners) {
          corner = AddBetween(body, corner, corner, 0);  // its own, or the fold would be round
          const Vec3 place = body.positions[corner];
          if (!body.colors.empty()) {
            Vec4& paint = body.colors[corner];
            // At full force the deepest paint keeps a quarter of its brightness; at half force and
            // half depth, about 0.81. Depth is taken from the place before it is moved.
            const float dark = 1 - kSoot * blow.force * pit.Depth(place);
            paint = isScratched ? Vec4{kPrimer.x, kPrimer.y, kPrimer.z, paint.w}
                                : Vec4{paint.x * dark, paint.y * dark, paint.z * dark, paint.w};
          }
          body.normals[corner] = pit.Turned(body.normals[corner], slope);
          body.positions[corner] = pit.Beaten(place);
        }
      }
      indices.insert(indices.end(), corners.begin(), corners.end());
    }
    // Cutting adds triangles, so each range is written anew to match the joined list.
    subMesh = {static_cast<int>(first), static_cast<int>(indices.size() - first)};
  }
  body.indices = std::move(indices);
  // Has to follow the new indices, since it keeps just the vertices they name.
  DropUnused(body);
  body.Finish();
}

}  // namespace Dents
