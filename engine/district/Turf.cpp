/*
 * Draws single blades of grass around the spot where a ray through the lower part of the picture
 * meets the ground. `Build` finds that spot, walks the square metres about it, lets `Grow` sample
 * the lawn for those not in the cache yet, and sizes each tuft by how many metres a pixel covers
 * there. Cells stay cached from one call to the next. All chance follows from places on the
 * ground, so a blade keeps its shape from picture to picture.
 */
#include "engine/district/Turf.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Random.h"
#include "engine/district/Made.h"
#include "engine/render/Frustum.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Scenery.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr float kTall = 0.065f;  // metres
constexpr float kWide = 0.012f;
constexpr int kBlades = 6;                // of a tuft
constexpr int kTufts = 80;                // on a square metre
constexpr float kSmallestPixel = 0.011f;  // metres: from here on nobody would miss them
constexpr float kDensePixel = 0.0022f;    // up to here all of them stand
constexpr float kCurvedPixel = 0.004f;
constexpr float kAbove = 1.5f;  // metres: what is higher over the lawn isn't looked at
constexpr float kDrop = 4;
constexpr float kFarthest = 150;
constexpr float kWidest = 6;        // metres, either way
constexpr int kMostNewCells = 150;  // in one picture, as each takes its time
constexpr std::size_t kMostCells = 4000;

float ToScreen(float linear) { return std::pow(std::max(linear, 0.0f), 1 / 2.2f); }

// From 0 to 1, the same for each place.
float ChanceAt(Vec3 place, float which) {
  // `which` keeps the draws for one tuft apart: the blade's number plus 0, 10, 20, 30 or 40. With
  // more than ten blades they would overlap, as blade 10 would take its angle from the draw for
  // blade 0's offset.
  const float mixed = std::sin(place.x * 12.9898f + place.z * 78.233f + which * 37.719f) * 4375.85f;
  return mixed - std::floor(mixed);
}

}  // namespace

void Turf::OnCreate() {
  TriangleRenderer::OnCreate();
  SetMaterial(std::make_shared<Material>("Blade"));
  sharedMaterials.front()->twoSided = true;
}

// About any eye.
Bounds Turf::WorldBounds() const {
  constexpr Vec3 kEverywhere = Vec3::One * 1000;
  return {-kEverywhere, kEverywhere};
}

Turf::Cell Turf::Grow(const Scenery& scenery, std::pair<int, int> place, float level) {
  Cell cell{.level = level};
  // The seed comes from the cell's place, so a cell that was dropped grows back with the same
  // tufts. Seeds differ as long as z stays between -5000 and 5006.
  RandomGenerator chance(static_cast<std::uint64_t>((place.first + 5000) * 10007 + place.second + 5000));
  const Vec3 corner{static_cast<float>(place.first), level, static_cast<float>(place.second)};
  std::array<Vec2, kTufts> places;
  for (Vec2& tuft : places) tuft = {corner.x + chance.Value(), corner.z + chance.Value()};
  for (const auto& [root, paint, lamps] :
       scenery.LawnsWithin({corner - Vec3::Up * kDrop, corner + Vec3{1, kAbove, 1}}, places)) {
    if (made::Of(paint.w) != made::kGrass) continue;
    cell.tufts.push_back({root,
                          {ToScreen(paint.x), ToScreen(paint.y), ToScreen(paint.z), 1},
                          {lamps.x, lamps.y, lamps.z},
                          chance.Value()});
  }
  std::ranges::sort(cell.tufts, {}, &Tuft::rank);
  return cell;
}

void Turf::Build(const ViewPoint& view, TriangleList& triangles) {
  constexpr float kLowInPicture = 0.3f;
  if (view.orthographic || Rendering().atmosphere.snow > 0) return;
  const Scenery& scenery = *Object().Parent()->Find<Scenery>();
  const Ray ray = view.RayThrough({0.5f, kLowInPicture});
  // A way of `kFarthest` or more counts as no ground in sight.
  const float way = scenery.Trace(ray, kFarthest);
  const Vec3 middle = ray.PointAt(way);
  if (way >= kFarthest || view.MetresPerPixel(middle) > kSmallestPixel) return;

  const Frustum frustum(view);
  const Vec3 ahead = Normalize(Vec3{view.forward.x, 0, view.forward.z});
  // Moved three metres ahead: looking along an axis, the patch reaches from about 3 metres before
  // the middle to 9 beyond it.
  const Vec3 patch = middle + ahead * (kWidest / 2);
  int newCells = 0;
  bool isFirst = true;
  for (int x = ToInt(patch.x - kWidest); x <= ToInt(patch.x + kWidest); ++x) {
    for (int z = ToInt(patch.z - kWidest); z <= ToInt(patch.z + kWidest); ++z) {
      const Vec3 corner{static_cast<float>(x), middle.y, static_cast<float>(z)};
      if (!frustum.Touches({corner - Vec3::Up * kAbove, corner + Vec3{1, kAbove, 1}})) continue;
      // A little slack, because this measures only one corner. Tufts that are past the limit
      // themselves get a share of zero below.
      if (view.MetresPerPixel(corner) > kSmallestPixel * 1.1f) continue;
      auto known = cells.find({x, z});
      // Ground at another height, such as a terrace over the same square metre, needs a cell of
      // its own level, which replaces the old one.
      if (known == cells.end() || std::abs(known->second.level - middle.y) > kAbove) {
        // The picture goes without the rest. What has grown so far stays cached, so the next call
        // gets further.
        if (newCells++ == kMostNewCells) return;
        // Clearing invalidates `known`, which the next line sets anew.
        if (cells.size() > kMostCells) cells.clear();
        known = cells.insert_or_assign({x, z}, Grow(scenery, {x, z}, middle.y)).first;
      }
      for (const Tuft& tuft : known->second.tufts) {
        const float pixel = view.MetresPerPixel(tuft.root);
        // The first factor thins the tufts out by rank, the second shrinks what is left towards
        // the limit. At 0.0088 metres a pixel the root is 0.5: rank 0.4 gives 0.4 * 0.36 = 0.144,
        // and from rank 0.5 on nothing stands.
        const float share =
            Clamp01((std::sqrt(kDensePixel / pixel) - tuft.rank) * 4) * Clamp01(1.8f - 1.8f * pixel / kSmallestPixel);
        if (share <= 0) continue;
        // The material is put to use with the first visible tuft, so a view without grass adds
        // nothing to the list.
        if (std::exchange(isFirst, false)) triangles.Use(*sharedMaterials.front());
        for (int blade = 0; blade < kBlades; ++blade) {
          const auto which = static_cast<float>(blade);
          const float angle = ChanceAt(tuft.root, which) * 2 * kPi;
          const Vec3 aside{std::cos(angle), 0, std::sin(angle)};
          const Vec3 root = tuft.root + aside * (0.09f * ChanceAt(tuft.root, which + 10));
          // At full share a blade is between 3.6 and 8.8 centimetres tall.
          const float tall = kTall * share * (0.55f + 0.8f * ChanceAt(tuft.root, which + 20));
          const float tone = ChanceAt(tuft.root, which + 30);
          const Vec3 across = view.right * (kWide / 2);
          const Vec3 lean = aside * (tall * ChanceAt(tuft.root, which + 40));
          // The texture coordinates carry no picture place: the first is the way up the blade, the
          // second its tone.
          const TriangleVertex left{root - across, {0, tone}, tuft.paint, tuft.lamps};
          const TriangleVertex right{root + across, {0, tone}, tuft.paint, tuft.lamps};
          const TriangleVertex tip{root + Vec3::Up * tall + lean * 0.8f, {1, tone}, tuft.paint, tuft.lamps};
          if (pixel < kCurvedPixel) {
            const Vec3 bend = root + Vec3::Up * (tall * 0.6f) + lean * 0.2f - across * 0.8f;
            triangles.AddFan(std::array{left, TriangleVertex{bend, {0.6f, tone}, tuft.paint, tuft.lamps}, tip, right});
          } else {
            triangles.AddFan(std::array{left, tip, right});
          }
        }
      }
    }
  }
}
