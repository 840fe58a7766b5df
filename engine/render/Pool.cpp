/*
 * Turns the triangles of a water mesh into pools, and tells whether a place lies over one.
 * `PoolsOf` begins a piece with each triangle and lets it swallow the pools it touches, so a
 * triangle between two pools makes them one. The corners move along three by three, and `Covers`
 * relies on that order.
 */
#include "engine/render/Pool.h"

#include <algorithm>

#include "engine/render/Mesh.h"

bool Pool::Covers(Vec3 place) const {
  // The place takes the height of the box itself, so that only x and z decide.
  if (!bounds.Contains({place.x, bounds.max.y, place.z})) return false;
  const auto side = [place](Vec3 from, Vec3 to) {
    return (to.x - from.x) * (place.z - from.z) - (to.z - from.z) * (place.x - from.x);
  };
  for (auto corner = corners.begin(); corner != corners.end(); corner += 3) {
    const auto [least, most] =
        std::minmax({side(corner[0], corner[1]), side(corner[1], corner[2]), side(corner[2], corner[0])});
    // Three values of one sign mean inside, whichever way the triangle winds. Zero passes, so an
    // edge belongs to the water.
    if (least >= 0 || most <= 0) return true;
  }
  return false;
}

std::vector<Pool> PoolsOf(const Mesh& water) {
  static constexpr Vec3 kGap{0.1f, 0.02f, 0.1f};
  std::vector<Pool> pools;
  for (auto corner = water.indices.begin(); corner != water.indices.end(); corner += 3) {
    Pool piece;
    for (int i = 0; i < 3; ++i) {
      piece.corners.push_back(water.positions[corner[i]]);
      piece.bounds.Include(piece.corners.back());
    }
    std::erase_if(pools, [&piece](const Pool& pool) {
      // Boxes join while they are less than 0.1 apart sideways and 0.02 in height.
      const Vec3 overlap = Min(piece.bounds.max, pool.bounds.max) - Max(piece.bounds.min, pool.bounds.min) + kGap;
      const bool touches = std::min({overlap.x, overlap.y, overlap.z}) > 0;
      if (touches) {
        piece.bounds.Include(pool.bounds);
        piece.corners.insert(piece.corners.end(), pool.corners.begin(), pool.corners.end());
      }
      return touches;
    });
    pools.push_back(std::move(piece));
  }
  return pools;
}
