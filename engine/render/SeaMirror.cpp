/*
 * Keeps a picture of the world as mirrored in a level sea, and tells when it is needed and when it
 * must be drawn again. `IsBefore` and `WasSeen` tell whether water can be in view, and
 * `IsOutdated` whether the last picture still serves. `Turn` sets up the mirrored view to draw
 * from, `CutOffBelow` keeps what is under water out of it, and `Bind` hands the picture to the
 * shaders.
 */
#include "engine/render/SeaMirror.h"

#include <epoxy/gl.h>

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/render/Shader.h"

namespace {

// Waves mirror what lies a little beside the view, and a view that turns needs the same picture for a while.
constexpr float kMargin = 1.3f;
constexpr float kLeastMargin = 1.06f;
constexpr float kLeastHeight = 0.05f;
constexpr float kMostMoved = 0.02f;  // of the eye's height over the sea: less than waves shift the image

constexpr Vec2 kCorners[] = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};

}  // namespace

bool SeaMirror::IsBefore(const ViewPoint& view, float level) {
  if (level == -kInfinity || view.orthographic || view.position.y < level + kLeastHeight) return false;
  // One corner that looks downwards is enough for the view to reach the water's plane.
  return std::ranges::any_of(kCorners, [&](Vec2 corner) { return view.OffsetTo(corner, 1).y < 0; });
}

bool SeaMirror::IsOutdated(const ViewPoint& view, float level, int mostPictures) const {
  const std::int64_t age = Time().FrameCount() - drawnIn;
  if (drawnIn < 0 || age < 0 || age >= mostPictures) return true;
  // An eye 10 metres over the sea may move by 0.2 metres.
  if (Distance(view.position, eye.position) > (view.position.y - level) * kMostMoved) return true;
  // The picture was drawn 1.3 times as wide as its view, so this is true once the view has
  // narrowed by more than another 1.3.
  if (eye.halfHeight > view.halfHeight * kMargin * kMargin) return true;  // too coarse
  return std::ranges::any_of(kCorners, [&](Vec2 corner) {
    // Reaches from -0.03 to 1.03, so the picture is renewed shortly before a turning view comes to
    // its edge.
    const Vec2 wide = (corner - Vec2{0.5f, 0.5f}) * kLeastMargin + Vec2{0.5f, 0.5f};
    const Vec3 seen = eye.ToViewport(view.ToWorld(wide, 1));
    return seen.z <= 0 || std::min(seen.x, seen.y) < 0 || std::max(seen.x, seen.y) > 1;
  });
}

const ViewPoint& SeaMirror::Turn(const ViewPoint& view, float level, int rows) {
  drawnIn = Time().FrameCount();
  picture.Resize(ToInt(static_cast<float>(rows) * view.Aspect()), rows);
  eye = view;
  eye.halfHeight *= kMargin;
  eye.width = picture.Width();
  eye.height = picture.Height();
  from = eye;
  // With the sea at 1 and the eye at 5 this gives -3, as far below the surface as the eye is above
  // it.
  from.position.y = 2 * level - eye.position.y;
  from.forward.y = -eye.forward.y;
  from.right.y = -eye.right.y;
  // Worked out from the other two and not mirrored like them, as three mirrored axes would turn
  // the winding of all triangles around.
  from.up = Cross(from.forward, from.right);
  return from;
}

void SeaMirror::BeginWatch(const ViewPoint& view) {
  // Made at the first watch, when there is a graphics context to make it in.
  if (query == 0) glGenQueries(1, &query);
  glBeginQuery(GL_ANY_SAMPLES_PASSED, query);
  watchedIn = Time().FrameCount();
  watched = view;
}

void SeaMirror::EndWatch() { glEndQuery(GL_ANY_SAMPLES_PASSED); }

bool SeaMirror::WasSeen(const ViewPoint& view) const {
  // In all doubt the answer is yes: after a gap, a move or a zoom, or while the card has no result
  // yet. Asking whether it is available first spares a wait for the card.
  const bool isNext = watchedIn >= 0 && watchedIn + 1 == Time().FrameCount();
  if (!isNext || watched.position != view.position || watched.halfHeight != view.halfHeight) return true;
  GLuint isKnown = 0;
  glGetQueryObjectuiv(query, GL_QUERY_RESULT_AVAILABLE, &isKnown);
  GLuint seen = 1;
  if (isKnown != 0) glGetQueryObjectuiv(query, GL_QUERY_RESULT, &seen);
  return seen != 0;
}

void SeaMirror::CutOffBelow(float level, const ViewPoint& view, Mat4& aroundEyeToClip) {
  float steepest = 0;
  // Some corner must look upwards, or the division below is by zero.
  for (const Vec2 corner : kCorners) steepest = std::max(steepest, view.OffsetTo(corner, 1).y);
  // The depth of a point is now how high it lies over the surface, as a share of its distance.
  const Vec4 height = Vec4{0, 1, 0, view.position.y - level} * (2 / steepest);
  auto& [x, y, z, origin] = aroundEyeToClip.columns;
  // The near plane now lies in the surface: height 0 gives a depth of -w, and what is lower is
  // clipped. With a steepest rise of 0.5, a point 5 high at a distance of 10 gets 5 * 4 - 10 = 10,
  // which is the far plane. Seen from below the surface the share grows along each ray, so nearer
  // things still win the depth test.
  x.z = height.x - x.w;
  y.z = height.y - y.w;
  z.z = height.z - z.w;
  origin.z = height.w - origin.w;
}

Mat4 SeaMirror::Bind() {
  picture.Bind(Shader::kSeaMirrorUnit);
  const Vec3 half = Vec3::One / 2;
  // Takes clip space, from -1 to 1, to the picture's 0 to 1. It is built from the view of the last
  // `Turn`, so it fits that picture alone.
  return Mat4::Compose(half, Quat(), half) * from.Projection() * from.WorldToView();
}
