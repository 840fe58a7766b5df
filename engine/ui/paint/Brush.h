#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/ui/paint/DrawList.h"
#include "engine/ui/style/Looks.h"
#include "engine/ui/text/GlyphAtlas.h"

namespace ui {

using Quad = std::array<Vec2, 4>;

inline Quad CornersOf(const Rect& rect) {
  return {rect.Min(), {rect.x + rect.width, rect.y}, rect.Max(), {rect.x, rect.y + rect.height}};
}
inline Rect Grown(const Rect& rect, float by) {
  return Rect::Between(rect.Min() - Vec2{by, by}, rect.Max() + Vec2{by, by});
}

// All that the corners of one shape's quads have in common.
struct Stroke {
  Pigment pigment = Pigment::Box;
  std::shared_ptr<Texture> texture;
  Vertex vertex;  // colours, shape and detail
  Rect rect;      // whose middle is the shape's, and which `fill` measures
  Transform toUv;
  Fill fill;
};

// The painter's state and its one way of putting anything down: it cuts quads to the clip and to their fill, takes
// them to the screen and files them in the draw list.
class Brush {
 public:
  void Begin(Vec2 screenPixels, float pixelsPerUnit);
  void Save() { saved.push_back(state); }
  void Restore();

  void Apply(const Transform& inner);
  void Turn(float degrees, Vec2 pivot);
  void Fade(float alpha) { state.alpha *= Clamp01(alpha); }
  void Grey() { state.grey = true; }
  void Clip(const Rect& rect);
  bool Shows(const Rect& rect) const;

  // Pixels for each unit.
  float Scale() const { return state.scale; }
  // The scale at which to ask the atlas for letters and icons.
  float RasterScale() const;
  // Neither turned nor scaled by any object: edges and letters can then lie exactly on pixels.
  bool IsCrisp() const { return state.crisp; }
  bool IsGrey() const { return state.grey; }
  // Where the origin lies on the screen; meaningful when crisp.
  Vec2 OriginPixels() const { return {state.x.z, state.y.z}; }
  // When crisp, moved to the nearest pixel borders, and at least a pixel large.
  Rect Snapped(const Rect& rect) const;
  // As it will show: faded, greyed and premultiplied.
  PackedColor Pack(Color color) const;

  void Put(const Stroke& stroke, const Quad& quad);
  // A letter or icon of the atlas: `pen` in units, and the units for each of its pixels.
  void Stamp(const GlyphAtlas::Entry& entry, Vec2 pen, float unitsPerPixel, PackedColor color, Fill fill = {});
  void PutObject(Vec2 origin, Ref<SceneObject> object);

  DrawList list;
  GlyphAtlas atlas;

 private:
  class Polygon;

  // A point p = (x, y, 1) shows at the pixel (Dot(x, p), Dot(y, p)) / Dot(depth, p).
  struct State {
    Vec3 x, y, depth;
    float scale = 1;
    bool crisp = true;
    float alpha = 1;
    bool grey = false;
    Rect clip;
  };

  void Compose(Vec3 innerX, Vec3 innerY, Vec3 innerDepth);
  Vec3 Project(Vec2 point) const;
  Rect BoundsOnScreen(std::span<const Vec2> points) const;
  void PutWedge(const Stroke& stroke, const Polygon& polygon);
  void PutClipped(const Stroke& stroke, Polygon polygon);

  State state;
  std::vector<State> saved;
  float screenScale = 1;
  std::vector<Vertex> vertices;  // of the polygon in hand
};

}  // namespace ui
