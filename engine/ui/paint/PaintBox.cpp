#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/ui/paint/Brush.h"
#include "engine/ui/paint/Shapes.h"

namespace ui {
namespace {

constexpr float kShadowReach = 1.2f;  // times its blur: there it has faded to nothing
// How far a rounded corner cuts into its box along the diagonal, as a share of the radius.
constexpr float kCornerDepth = 1 - 1 / std::numbers::sqrt2_v<float>;
// From this many pixels on, it pays to paint the inside of a box apart from its rim.
constexpr float kLargeArea = 160 * 160;

float RadiusOf(const Rect& rect, const BoxLook& look) {
  return Clamp(look.radius, 0, std::min(rect.width, rect.height) / 2);
}

Vec4 ShapeOf(const Brush& brush, const Rect& rect, const BoxLook& look, float last) {
  return Vec4{rect.width / 2, rect.height / 2, RadiusOf(rect, look), last} * brush.Scale();
}

bool IsLarge(const Brush& brush, const Rect& rect) {
  return rect.width > 0 && rect.height > 0 && rect.width * rect.height * brush.Scale() * brush.Scale() >= kLargeArea;
}

void PutFrame(Brush& brush, const Stroke& stroke, const Rect& outside, const Rect& hole) {
  const Quad outer = CornersOf(outside);
  const Quad inner = CornersOf(hole);
  for (size_t side = 0; side < outer.size(); ++side) {
    const size_t next = (side + 1) % outer.size();
    brush.Put(stroke, {outer[side], outer[next], inner[next], inner[side]});
  }
}

// A radial gradient's middle, up to that share of the box, is clear and left out.
void PutAround(Brush& brush, const Stroke& stroke, const Rect& box, float share) {
  constexpr int kSides = 16;  // with one towards each corner
  const auto pointAt = [&](int side, bool isOuter) {
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(side % kSides) / kSides;
    const Vec2 way{std::cos(angle), std::sin(angle)};
    const float reach = isOuter ? 1 / std::max(std::abs(way.x), std::abs(way.y)) : share;
    return box.Center() + box.Size() / 2 * way * reach;
  };
  for (int side = 0; side < kSides; ++side) {
    brush.Put(stroke, {pointAt(side, true), pointAt(side + 1, true), pointAt(side + 1, false), pointAt(side, false)});
  }
}

void PaintShadow(Brush& brush, const Rect& rect, const BoxLook& look, Fill fill) {
  const Shadow& shadow = look.shadow;
  const float reach = std::max(shadow.blur * kShadowReach, 1 / brush.Scale());
  const Rect outside = Rect::Between(rect.Min() + Min(shadow.offset - Vec2{reach, reach}, {}),
                                     rect.Max() + Max(shadow.offset + Vec2{reach, reach}, {}));
  if (!brush.Shows(outside)) return;

  Stroke stroke;
  stroke.pigment = Pigment::Shadow;
  stroke.rect = rect;
  stroke.fill = fill;
  stroke.vertex.color = brush.Pack(shadow.color);
  stroke.vertex.shape = ShapeOf(brush, rect, look, reach);
  stroke.vertex.detail = shadow.offset * brush.Scale();
  const Rect hole = Grown(rect, -RadiusOf(rect, look) * kCornerDepth - 1 / brush.Scale());
  if (hole.width > 0 && hole.height > 0) {
    PutFrame(brush, stroke, outside, hole);
  } else {
    brush.Put(stroke, CornersOf(outside));
  }
}

// The shader takes the length of uv as the place on the gradient's way. A straight one runs from 1 to 2, so that the
// fringe outside the box doesn't turn back.
void SetGradient(Stroke& stroke, const BoxLook& look) {
  constexpr float kSharpestChange = 1e-3f;
  const Transform unit = Transform::Between(stroke.rect, {0, 0, 1, 1});
  float start = 1;
  switch (look.gradient) {
    case Gradient::Down: stroke.toUv = Transform{{0, 0}, {1, 0}, {start, 0}} * unit; break;
    case Gradient::Right: stroke.toUv = Transform{{1, 0}, {0, 0}, {start, 0}} * unit; break;
    case Gradient::Radial:
      stroke.toUv = Transform::Between(stroke.rect, {-1, -1, 2, 2});
      start = 0;
      break;
  }
  stroke.vertex.detail = {start + look.stops.x, 1 / std::max(look.stops.y - look.stops.x, kSharpestChange)};
}

float BorderOf(const Brush& brush, const BoxLook& look) {
  if (look.border <= 0 || look.borderColor.a <= 0) return 0;
  const float pixels = look.border * brush.Scale();
  return std::max(brush.IsCrisp() ? std::round(pixels) : pixels, 1.0f) / brush.Scale();
}

void PaintBody(Brush& brush, const Rect& rect, const BoxLook& look, Fill fill) {
  const float border = BorderOf(brush, look);
  const bool filled = look.fill.a > 0 || look.fillEnd.a > 0;
  const float pixel = 1 / brush.Scale();
  const Rect outside = brush.IsCrisp() ? rect : Grown(rect, pixel);
  if ((!filled && border == 0) || !brush.Shows(outside)) return;

  Stroke stroke;
  stroke.rect = rect;
  stroke.fill = fill;
  stroke.vertex.color = brush.Pack(look.fill);
  stroke.vertex.colorEnd = brush.Pack(look.fillEnd);
  stroke.vertex.borderColor = brush.Pack(border > 0 ? look.borderColor : kClear);
  stroke.vertex.shape = ShapeOf(brush, rect, look, border);
  SetGradient(stroke, look);

  const bool hasRim = border > 0 || look.radius > 0 || !brush.IsCrisp();
  const Rect inside = hasRim ? Grown(rect, -RadiusOf(rect, look) * kCornerDepth - border - pixel) : rect;
  if (!IsLarge(brush, inside)) return brush.Put(stroke, CornersOf(outside));

  stroke.pigment = Pigment::Wash;
  if (look.gradient == Gradient::Radial && look.fill.a <= 0 && look.stops.x > 0) {
    PutAround(brush, stroke, inside, std::min(look.stops.x, 1.0f));
  } else if (filled) {
    brush.Put(stroke, CornersOf(inside));
  }
  stroke.pigment = Pigment::Box;
  if (hasRim) PutFrame(brush, stroke, outside, inside);
}

// The same shape once more, a little lower. The face hides all but its foot, so only that is painted.
void PaintRim(Brush& brush, const Rect& rect, const BoxLook& look, Fill fill) {
  Stroke stroke;
  stroke.rect = {rect.x, rect.y + look.rim.height, rect.width, rect.height};
  if (!brush.Shows(stroke.rect)) return;
  stroke.fill = fill;
  stroke.vertex.color = stroke.vertex.colorEnd = brush.Pack(look.rim.color);
  stroke.vertex.borderColor = brush.Pack(kClear);
  stroke.vertex.shape = ShapeOf(brush, rect, look, 0);
  SetGradient(stroke, look);
  const float foot = rect.y + rect.height - RadiusOf(rect, look);
  const float pixel = brush.IsCrisp() ? 0 : 1 / brush.Scale();
  brush.Put(stroke, CornersOf(Rect::Between({rect.x - pixel, foot}, stroke.rect.Max() + Vec2{pixel, pixel})));
}

}  // namespace

void PaintBox(Brush& brush, const Rect& rect, const BoxLook& look, Fill fill) {
  if (!(rect.width > 0 && rect.height > 0 && brush.Scale() > 0)) return;
  const Rect snapped = brush.Snapped(rect);
  if (look.shadow.color.a > 0) PaintShadow(brush, snapped, look, fill);
  if (look.rim.height > 0) PaintRim(brush, snapped, look, fill);
  PaintBody(brush, snapped, look, fill);
}

}  // namespace ui
