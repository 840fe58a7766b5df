/*
 * Turns one frame's bone matrices into the shapes and posture weights that cloth collides with and
 * reacts to. The constructor finds the joints, builds tapered limbs in world space from them, then
 * derives the turned directions and the posture. That order matters, since both later steps read
 * the finished limbs, the seat among them. Afterwards the height that carries cloth can be asked
 * for at any place, from the stored ground and seat weight.
 */
#include "engine/render/SkirtBody.h"

#include <algorithm>

#include "engine/render/Frustum.h"

namespace {

// In metres, with some room for trousers.
constexpr float kThigh = 0.104f;
constexpr float kKnee = 0.094f;
constexpr float kAnkle = 0.056f;
constexpr float kBottom = 0.118f;
constexpr float kPalm = 0.036f;
constexpr float kToFingertips = 1.8f;  // from a wrist, by what it is to the knuckles
constexpr float kSole = 0.09f;         // below an ankle
constexpr float kHighestSunk = 0.12f;  // cloth that is farther below a seat hangs from it

float Fade(float from, float to, float value) { return SmoothStep((value - from) / (to - from)); }

}  // namespace

float SkirtBody::Limb::Along(Vec3 place) const {
  const Vec3 way = to - from;
  // Not clamped: a place before `from` gives less than 0, one past `to` more than 1. The floor
  // keeps a limb without length from dividing by zero.
  return Dot(place - from, way) / std::max(LengthSquared(way), 1e-6f);
}

SkirtBody::SkirtBody(const SkirtPattern& pattern, std::span<const Mat4> bones)
    : hips(bones[pattern.joints.hips]), scale(LargestScale(hips)) {
  const auto jointOf = [&](std::size_t bone) {
    // The inverse bind pose holds the joint's place at rest in the mesh's space, which the bone's
    // matrix then takes to the world.
    return bones[bone].TransformPoint(Inverse(pattern.mesh.bindPoses[bone]).Translation());
  };
  for (int side = 0; side < 2; ++side) {
    const Vec3 knee = jointOf(pattern.joints.shins[side]);
    limbs[kThighs + side] = {jointOf(pattern.joints.thighs[side]), knee, kThigh * scale, kKnee * scale};
    limbs[kShins + side] = {knee, jointOf(pattern.joints.feet[side]), kKnee * scale, kAnkle * scale};
    const Vec3 wrist = jointOf(pattern.joints.hands[side]);
    const Vec3 knuckles = jointOf(pattern.joints.fingers[side]);
    hands[side] = {wrist, LerpUnclamped(wrist, knuckles, kToFingertips), kPalm * scale, kPalm * scale};
  }
  const Vec3 first = limbs[kThighs].from;
  const Vec3 second = limbs[kThighs + 1].from;
  limbs[kSeat] = {Lerp(first, second, 0.2f), Lerp(first, second, 0.8f), kBottom * scale, kBottom * scale};
  TurnLimbs();
  FindPosture();
}

void SkirtBody::TurnLimbs() {
  const Vec3 down = -hips.TransformVector(Vec3::Up);
  for (int index = 0; index < kLimbs; ++index) {
    // The seat lies across the hips and points down no leg, so it turns with them alone.
    const Quat turn = index == kSeat ? Quat() : Quat::FromTo(down, limbs[index].to - limbs[index].from);
    for (int axis = 0; axis < 3; ++axis) {
      const Vec3 way = turn * Normalize(hips.columns[axis].Xyz());
      turns[index].columns[axis] = {way.x, way.y, way.z, 0};
    }
  }
}

void SkirtBody::FindPosture() {
  const Vec3 up = Normalize(hips.TransformVector(Vec3::Up));
  const float bottom = limbs[kSeat].CoreAt(0.5f).y - kBottom * scale;
  ground = bottom;
  float steepest = 0;
  float leastUpright = up.y;
  for (int side = 0; side < 2; ++side) {
    const Limb& shin = limbs[kShins + side];
    const Vec3 thighWay = Normalize(limbs[kThighs + side].to - limbs[kThighs + side].from);
    const float stands = Clamp01(-Normalize(shin.to - shin.from).y);
    // A knee counts too, so the ground is also found under one who kneels.
    ground = std::min({ground, shin.to.y - Lerp(kAnkle, kSole, stands) * scale, shin.from.y - kKnee * scale});
    steepest = std::max(steepest, std::abs(thighWay.y));
    leastUpright = std::min(leastUpright, -thighWay.y);
    // Each leg adds up to a half: a thigh raised by 60 degrees gives 1 - 0.5 = 0.5, halfway, and
    // so adds 0.25.
    bent += 0.5f * Fade(0.1f, 0.9f, 1 + Dot(thighWay, up));
  }
  lying = 1 - Fade(0.35f, 0.7f, up.y);
  down = lying * (1 - 0.75f * Fade(0.10f, 0.35f, (bottom - ground) / scale));
  flat = lying * (1 - Fade(0.25f, 0.45f, steepest)) * (1 - Fade(0.2f, 0.4f, std::abs(up.y)));
  // The steeper thigh decides, so one leg hanging down is enough to prevent it.
  seated = (1 - Fade(0.35f, 0.6f, steepest)) * Fade(0.05f, 0.15f, bottom - ground) * (1 - lying);
  upright = Fade(0.5f, 0.85f, leastUpright);
  onFeet = Fade(0.5f, 0.85f, up.y) * (1 - Fade(0.6f, 0.85f, bent));
}

float SkirtBody::SupportAt(Vec3 place) const {
  float support = ground;
  if (seated <= 0) return support;
  for (int side = 0; side < 2; ++side) {
    const Limb& thigh = limbs[kThighs + side];
    const float along = thigh.Along(place);
    const Vec3 core = thigh.CoreAt(Clamp(along, -0.3f, 0.85f));
    const bool isOnSeat = along > -0.45f && along < 0.85f && Length(Flat(place - core)) < 0.2f * scale;
    const float seat = core.y - kKnee * scale;
    // Lower cloth hangs past the edge and must not be lifted onto it. With a seat at 0.5, ground
    // at 0 and scale 1, cloth above 0.38 is carried, at 0.25 while `seated` is 0.5.
    if (isOnSeat && place.y > seat - kHighestSunk * scale) support = std::max(support, Lerp(ground, seat, seated));
  }
  return support;
}
