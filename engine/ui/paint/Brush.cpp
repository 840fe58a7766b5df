/*
 * Takes quads given in the units of the current object and files them in the draw list as convex
 * polygons in screen space. Begin starts a picture with a fresh state; transforms, clip, alpha and
 * grey then gather in that state, and Save and Restore bracket them. Put cuts a quad to its fill,
 * and PutClipped cuts the rest to the clip before it projects the corners. All cutting is done in
 * local units, against lines worked out from the state.
 */
#include "engine/ui/paint/Brush.h"

#include <algorithm>

namespace ui {
namespace {

constexpr float kEyeDistance = 1400;  // in units, for things that turn in perspective
// Bounds divide by at least this depth, so that points at or behind the eye neither divide by zero
// nor change sides.
constexpr float kNearestDepth = 0.05f;
// An alpha this low rounds to a zero byte in Pack: 255 / 512 + 0.5 is still below 1.
constexpr float kFaintest = 1.0f / 512;
constexpr float kCrispTolerance = 1e-4f;
constexpr Vec3 kLuminance{0.299f, 0.587f, 0.114f};
// What is greyed takes the cool cast of the style's disabled ink, which thereby stays as it is.
constexpr Vec3 kHueOfGrey{0.887f, 1.027f, 1.158f};
constexpr float kBrightestGrey = 0.75f;

// A line is kept as (a, b, c), and the result is positive on one side of it and zero upon it.
// Project uses the same sum to multiply a row of the matrix by (x, y, 1).
float Side(Vec3 line, Vec2 point) { return line.x * point.x + line.y * point.y + line.z; }

// The half of the plane that lies behind `point`, looking along `direction`.
Vec3 Behind(Vec2 point, Vec2 direction) { return {-direction.x, -direction.y, Dot(point, direction)}; }

Vec2 HeadingOf(FillDirection direction) {
  switch (direction) {
    case FillDirection::Left: return {-1, 0};
    case FillDirection::Down: return {0, 1};
    case FillDirection::Up: return {0, -1};
    default: return {1, 0};
  }
}

Rect Intersection(const Rect& a, const Rect& b) {
  const Vec2 min = Max(a.Min(), b.Min());
  // Rectangles that lie apart give one of no width or height, never a negative size.
  return Rect::Between(min, Max(min, Min(a.Max(), b.Max())));
}

}  // namespace

// A convex outline that gains at most one corner with each cut: two for a fill, four for the clip.
class Brush::Polygon {
 public:
  // The four corners of a quad and six cuts make ten at most, which leaves two to spare.
  static constexpr size_t kMostCorners = 12;

  Polygon() = default;
  explicit Polygon(const Quad& quad) {
    for (const Vec2 corner : quad) Add(corner);
  }

  std::span<const Vec2> Corners() const { return {corners.data(), count}; }

  // The part on the positive side of the line.
  Polygon Cut(Vec3 line) const {
    Polygon kept;
    for (size_t i = 0; i < count; ++i) {
      const Vec2 from = corners[i];
      const Vec2 to = corners[(i + 1) % count];
      const float fromSide = Side(line, from);
      const float toSide = Side(line, to);
      if (fromSide >= 0) kept.Add(from);
      // A corner exactly on the line is kept above, and the strict test here keeps it from being
      // added twice. With sides 3 and -1, the new corner lies 3 / 4 of the way along the edge.
      if (fromSide * toSide < 0) kept.Add(Lerp(from, to, fromSide / (fromSide - toSide)));
    }
    return kept;
  }

 private:
  void Add(Vec2 corner) {
    if (count < kMostCorners) corners[count++] = corner;
  }

  std::array<Vec2, kMostCorners> corners;
  size_t count = 0;
};

void Brush::Begin(Vec2 screenPixels, float pixelsPerUnit) {
  list.Clear();
  atlas.Tidy();
  saved.clear();
  // Has to be set before Apply, since Compose compares the axes with it to decide whether the
  // state is crisp.
  screenScale = pixelsPerUnit;
  state = {.x = {1, 0, 0}, .y = {0, 1, 0}, .depth = {0, 0, 1}, .clip = Rect::Between({}, screenPixels)};
  Apply(Transform::Scaled({pixelsPerUnit, pixelsPerUnit}));
}

void Brush::Restore() {
  // Needs a matching Save, as there must be a state to take back.
  state = saved.back();
  saved.pop_back();
}

void Brush::Apply(const Transform& inner) {
  Compose({inner.xAxis.x, inner.yAxis.x, inner.origin.x}, {inner.xAxis.y, inner.yAxis.y, inner.origin.y}, {0, 0, 1});
}

void Brush::Turn(float degrees, Vec2 pivot) {
  if (degrees == 0) return;
  Apply(Transform::Moved(pivot));
  // Turns about the upright line through the pivot: x shrinks by the cosine, while depth grows
  // with x. At 60 degrees, a point 100 units to the right goes to 50 at depth 1.062, and so shows
  // at about 47.
  Compose({std::cos(Radians(degrees)), 0, 0}, {0, 1, 0}, {std::sin(Radians(degrees)) / kEyeDistance, 0, 1});
  Apply(Transform::Moved(-pivot));
}

void Brush::Compose(Vec3 innerX, Vec3 innerY, Vec3 innerDepth) {
  // Multiplies the old matrix by the inner one, so that points pass through the inner transform
  // first. The right side is worked out in full before its row is overwritten.
  for (Vec3* row : {&state.x, &state.y, &state.depth}) *row = innerX * row->x + innerY * row->y + innerDepth * row->z;

  const Vec2 across{state.x.x, state.y.x};
  const Vec2 down{state.x.y, state.y.y};
  state.scale = std::sqrt(std::max(LengthSquared(across), LengthSquared(down)));
  // Only the axes are compared, not the origin: moving an object keeps it crisp. The sum is of
  // squares, hence the squared tolerance.
  const float distortion = LengthSquared(across - Vec2{screenScale, 0}) + LengthSquared(down - Vec2{0, screenScale});
  state.crisp = state.depth.x == 0 && state.depth.y == 0 && distortion < kCrispTolerance * kCrispTolerance;
}

Vec3 Brush::Project(Vec2 point) const { return {Side(state.x, point), Side(state.y, point), Side(state.depth, point)}; }

Rect Brush::BoundsOnScreen(std::span<const Vec2> points) const {
  Vec2 min{kInfinity, kInfinity};
  Vec2 max = -min;
  for (const Vec2 point : points) {
    const Vec3 projected = Project(point);
    const Vec2 pixel = Vec2{projected.x, projected.y} / std::max(projected.z, kNearestDepth);
    min = Min(min, pixel);
    max = Max(max, pixel);
  }
  return Rect::Between(min, max);
}

// The clip stays an upright rectangle on the screen, so a turned one clips to its bounds and not
// to its outline.
void Brush::Clip(const Rect& rect) { state.clip = Intersection(state.clip, BoundsOnScreen(CornersOf(rect))); }

bool Brush::Shows(const Rect& rect) const {
  if (state.alpha < kFaintest || state.scale < kFaintest || state.clip.width <= 0 || state.clip.height <= 0) {
    return false;
  }
  return Overlap(state.clip, BoundsOnScreen(CornersOf(rect)));
}

Rect Brush::Snapped(const Rect& rect) const {
  if (!state.crisp) return rect;
  const auto toPixel = [&](Vec2 point) {
    const Vec3 exact = Project(point);
    return Vec2{std::floor(exact.x + 0.5f), std::floor(exact.y + 0.5f)};
  };
  const Vec2 min = toPixel(rect.Min());
  // At two pixels per unit and origin 0, an edge at 1.2 goes to pixel 2. If the far edge rounds to
  // 2 as well, it is pushed to 3, so that thin lines don't vanish.
  const Vec2 max = Max(toPixel(rect.Max()), min + Vec2{1, 1});
  return Rect::Between((min - OriginPixels()) / state.scale, (max - OriginPixels()) / state.scale);
}

PackedColor Brush::Pack(Color color) const {
  if (state.grey) {
    // The cap keeps the cast intact: white becomes about (0.67, 0.77, 0.87), whereas uncapped its
    // green and blue would be clamped to 1.
    const Vec3 grey = kHueOfGrey * std::min(Dot(kLuminance, {color.r, color.g, color.b}), kBrightestGrey);
    color = {grey.x, grey.y, grey.z, color.a};
  }
  const float alpha = Clamp01(color.a) * state.alpha;
  // Colours are multiplied by alpha here, so toByte(1) yields alpha itself. Full red at half alpha
  // packs to 128, 0, 0, 128.
  const auto toByte = [alpha](float part) { return static_cast<uint8_t>(Clamp01(part) * alpha * 255 + 0.5f); };
  return {toByte(color.r), toByte(color.g), toByte(color.b), toByte(1)};
}

void Brush::Put(const Stroke& stroke, const Quad& quad) {
  const auto [amount, direction] = stroke.fill;
  // Written this way round so that NaN is turned away too.
  if (!(amount > 0)) return;
  const Polygon polygon(quad);
  if (amount >= 1) {
    PutClipped(stroke, polygon);
  } else if (direction == FillDirection::Clockwise || direction == FillDirection::Anticlockwise) {
    PutWedge(stroke, polygon);
  } else {
    const Vec2 heading = HeadingOf(direction);
    // Measured on the stroke's rectangle, not on the quad, so that the several quads of one shape
    // end at a common front. Filling to the right by 0.25 from 0 to 100 puts it at 50 + 100 *
    // -0.25 = 25.
    const Vec2 front = stroke.rect.Center() + heading * stroke.rect.Size() * (amount - 0.5f);
    PutClipped(stroke, polygon.Cut(Behind(front, heading)));
  }
}

// In two halves, because more than half a circle is not convex.
void Brush::PutWedge(const Stroke& stroke, const Polygon& polygon) {
  const float way = stroke.fill.direction == FillDirection::Clockwise ? 1 : -1;
  const float angle = 2 * kPi * stroke.fill.amount;
  const Vec3 firstHalf = Behind(stroke.rect.Center(), {-way, 0});
  // The sweep starts at the top, with y pointing down. A clockwise quarter gives the direction (0,
  // 1), which keeps what lies above the middle, and the first half leaves the upper right of that.
  const Vec3 swept = Behind(stroke.rect.Center(), {way * std::cos(angle), std::sin(angle)});
  if (angle <= kPi) {
    PutClipped(stroke, polygon.Cut(firstHalf).Cut(swept));
  } else {
    PutClipped(stroke, polygon.Cut(firstHalf));
    PutClipped(stroke, polygon.Cut(-firstHalf).Cut(swept));
  }
}

void Brush::PutClipped(const Stroke& stroke, Polygon polygon) {
  const Rect& clip = state.clip;
  const Rect bounds = BoundsOnScreen(polygon.Corners());
  if (!Overlap(bounds, clip)) return;
  // x / depth >= clip.x, multiplied by the depth, is linear in the point, so the border can be cut
  // in local units even in perspective. The other three sides work alike.
  if (bounds.x < clip.x) polygon = polygon.Cut(state.x - state.depth * clip.x);
  if (bounds.y < clip.y) polygon = polygon.Cut(state.y - state.depth * clip.y);
  if (bounds.Max().x > clip.Max().x) polygon = polygon.Cut(state.depth * clip.Max().x - state.x);
  if (bounds.Max().y > clip.Max().y) polygon = polygon.Cut(state.depth * clip.Max().y - state.y);
  if (polygon.Corners().size() < 3) return;

  vertices.clear();
  for (const Vec2 corner : polygon.Corners()) {
    Vertex& vertex = vertices.emplace_back(stroke.vertex);
    // Left undivided, with the depth in z, as Vertex expects.
    vertex.position = Project(corner);
    vertex.local = (corner - stroke.rect.Center()) * state.scale;
    vertex.uv = stroke.toUv.Apply(corner);
  }
  // The bounds were taken before the cuts, so they are narrowed to the clip here; larger ones
  // would report overlaps that aren't there and split batches.
  list.Add(stroke.pigment, stroke.texture, vertices, Intersection(bounds, clip));
}

void Brush::Stamp(const GlyphAtlas::Entry& entry, Vec2 pen, float unitsPerPixel, PackedColor color, Fill fill) {
  if (!entry.page) return;
  Stroke stroke;
  stroke.pigment = Pigment::Stamp;
  stroke.texture = entry.page;
  stroke.vertex.color = color;
  stroke.rect = Rect::Between(pen + entry.pixels.Min() * unitsPerPixel, pen + entry.pixels.Max() * unitsPerPixel);
  stroke.toUv = Transform::Between(stroke.rect, entry.uv);
  stroke.fill = fill;
  Put(stroke, CornersOf(stroke.rect));
}

float Brush::RasterScale() const {
  // Whatever grows or shrinks passes through a few sizes only, so that it doesn't flood the atlas.
  constexpr float kStepsPerDoubling = 3;
  constexpr float kLeeway = 0.2f;
  if (state.crisp) return screenScale;
  // At 1.5 times the screen's scale, this is ceil(1.75 - 0.2) = 2 steps, or 2^(2/3), about 1.59
  // times. The leeway lets a size pass a step slightly before the next is taken, and the clamp
  // below holds the result between a quarter and double.
  const float steps = std::ceil(std::log2(state.scale / screenScale) * kStepsPerDoubling - kLeeway);
  return screenScale * std::exp2(Clamp(steps / kStepsPerDoubling, -2, 1));
}

void Brush::PutObject(Vec2 origin, Ref<SceneObject> object) {
  if (state.alpha < kFaintest) return;
  // Takes over the flat part of the state alone; the depth row, and with it any perspective, is
  // left out.
  const Transform toPixels{{state.x.x, state.y.x}, {state.x.y, state.y.y}, OriginPixels()};
  list.AddObject(object, toPixels * Transform::Moved(origin), state.clip, state.alpha);
}

}  // namespace ui
