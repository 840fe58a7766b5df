#pragma once

#include <array>
#include <span>

#include "engine/base/Math.h"
#include "engine/render/SkirtPattern.h"

// What a skirt hangs about and lies on, at one moment: its wearer's legs, the ground, and whatever he sits on.
struct SkirtBody {
  // Round, and thinner towards its end.
  struct Limb {
    Vec3 from, to;
    float thick = 0, thickAtEnd = 0;

    // 0 to 1 within it.
    float Along(Vec3 place) const;
    Vec3 CoreAt(float along) const { return LerpUnclamped(from, to, along); }
    float ThickAt(float along) const { return LerpUnclamped(thick, thickAtEnd, along); }
  };
  static constexpr int kThighs = 0, kShins = 2, kSeat = 4, kLimbs = 5;  // the first two pairs are one for each side

  // `bones` lead from the mesh's space to the world. Without movement they give the body at rest.
  SkirtBody(const SkirtPattern& pattern, std::span<const Mat4> bones);

  // How high the ground is, or the seat.
  float SupportAt(Vec3 place) const;

  Mat4 hips;
  float scale = 1;
  std::array<Limb, kLimbs> limbs;
  std::array<Limb, 2> hands;
  // How directions have turned since rest: with the hips, and then the shortest way to where the limb points. So a leg
  // that rolls doesn't take cloth along.
  std::array<Mat4, kLimbs> turns;
  float ground = 0;

  // From 0 to 1.
  float seated = 0;   // on something that carries his thighs
  float bent = 0;     // at the hips
  float upright = 0;  // legs and all
  float onFeet = 0;   // however high he lifts a knee
  float lying = 0;    // however he bends his legs
  float down = 0;     // lying, and no longer falling
  float flat = 0;     // lying, with his legs on the ground
  // Whether the halves of a coat part, by his steps or their own weight.
  bool OpensCoat() const { return onFeet > 0.5f || lying > 0.5f || seated > 0.5f; }

 private:
  void TurnLimbs();
  void FindPosture();
};
