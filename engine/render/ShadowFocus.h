#pragma once

#include <span>

#include "engine/render/ViewPoint.h"

class Scenery;

// The ball of the world in which a camera's shadows are sharp.
struct ShadowFocus {
  Vec3 center;
  float radius = 0;

  bool operator==(const ShadowFocus&) const = default;

  // What the camera sees of the scenery. Takes nearly a millisecond.
  static ShadowFocus On(const Scenery& scenery, const ViewPoint& view);
  // Where the camera looks. `things` are the boxes of all shadow casters in its view; the scenery may be absent.
  static ShadowFocus Wanted(const ViewPoint& view, const ShadowFocus* onScenery, std::span<const Bounds> things);

  // This one for as long as it holds `wanted` and is not much too large; then a new one with room to spare, of one of a
  // few sizes. So the shadows stand still while the view sways or zooms a little.
  ShadowFocus Following(const ShadowFocus& wanted) const;
  // Whether it holds at least the middle half of `wanted`.
  bool WillDoFor(const ShadowFocus& wanted) const;

  // The sun's view of it. Its place is in whole texels, so that the edges of shadows don't crawl when it moves.
  ViewPoint SunView(Vec3 toSun, int texels) const;
};
