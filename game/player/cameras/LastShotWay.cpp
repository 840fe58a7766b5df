// How the camera of a last picture comes to its place: from farther off and from aside or above, so that one sees where
// he lies before one sees him.

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>
#include <vector>

#include "engine/render/MeshRenderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameController.h"
#include "game/effects/EffectController.h"
#include "game/npc/NpcController.h"
#include "game/player/cameras/LastShot.h"
#include "game/player/cameras/LyingFigure.h"
#include "game/player/cameras/Vantage.h"

namespace {

// How a thing stands in a picture.
enum class Shown { Whole, CutOff, Out };

// A board with something on it: without its end one can't read it.
bool IsFlat(Vec3 size) {
  constexpr float kThin = 0.2f;   // by its height or width
  constexpr float kLeast = 0.3f;  // metres
  std::array sides{size.x, size.y, size.z};
  std::ranges::sort(sides);
  // After sorting, the thinnest side is held against the middle one, so the longest never matters.
  // A board of 2 by 0.5 by 0.05 passes, as 0.05 is less than 0.1, while a pole of 3 by 0.05 by
  // 0.05 fails because its middle side isn't over 0.3.
  return sides[1] > kLeast && sides[0] < kThin * sides[1];
}

bool IsDrawn(const NpcController& person) {
  return std::ranges::any_of(person.Object().FindAllBelow<SkinnedMeshRenderer>(), &Renderer::IsEnabled);
}

}  // namespace

// `left` is the share of the way still to go: at 1 the camera is at the start, at 0 the result is
// `offset` itself. The parameter hides the member of the same name, so one can ask for a point on
// the way without touching the real course.
Vec3 LastShot::OffsetOnWay(float left) const {
  const Quat heading = Quat::LookRotation(Flat(offset));
  // Turned into the heading and back again, the tilt goes about the level axis across the line to
  // the camera, whichever way that line points. A bare tilt would go about the world's x axis.
  const Quat raised = heading * Quat::Euler(-approach.rise * left, 0, 0) * Inverse(heading);
  // The turn about the upright axis comes last and so leaves the height as it is. With `farther`
  // at 0.8, the distance is 1.8 times the last one at the start and 1.4 times halfway.
  return Quat::Euler(0, approach.turn * left, 0) * raised * offset * (1 + approach.farther * left);
}

LastShot::View LastShot::ViewOnWay(float part) {
  // `ViewFromPlace` takes no argument, so the member is lent to it and put back before returning.
  // Otherwise trying out a way would shift the camera's real progress.
  const float before = std::exchange(left, part);
  const View view = ViewFromPlace();
  left = before;
  return view;
}

// Of onlookers whom the last picture shows whole: they would stand there as legs.
bool LastShot::CutsOffHeads(float part) {
  constexpr float kWaist = 1;  // metres
  constexpr float kCrown = 1.85f;
  constexpr float kFar = 20;
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return false;
  const auto isCutOff = [&](Vec3 feet, const View& view, Vec3 eye) {
    // In the camera's own axes: x aside, y up, z the depth before the lens.
    const auto seen = [&](float height) { return Inverse(view.rotation) * (feet + Vec3::Up * height - eye); };
    const Vec3 waist = seen(kWaist);
    const Vec3 crown = seen(kCrown);
    // `slope` times the depth is half the height of the picture there. With a slope of 0.3 and a
    // level lens 0.6 m up, a crown at 1.85 m is 1.25 above the middle: cut off at 3 m, where the
    // edge is at 0.9, but not at 10 m, where it is at 3.
    const bool isAside = std::abs(waist.x) > view.slope * camera->camera->Aspect() * waist.z;
    return waist.z > 0 && waist.z < kFar && !isAside && std::abs(waist.y) < view.slope * waist.z &&
           crown.y > view.slope * crown.z;
  };
  const View last = ViewOnWay(0);
  const View view = ViewOnWay(part);
  const Vec3 eye = watched + OffsetOnWay(part);
  const auto isInSight = [eye](Vec3 point) {
    constexpr LayerMask kWalls = LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Vehicle, Layer_Collider, Layer_Sight});
    return !Vantage::Obstacle(eye, Normalize(point - eye), Distance(eye, point), kWalls) &&
           Vantage::IsDrawnFree(eye, point);
  };
  return std::ranges::any_of(mission->Object().FindAllBelow<NpcController>(), [&](const NpcController* other) {
    const Vec3 feet = other->Object().Position();
    // The rays come last, as they are needed only for those few whom the sums leave over. Who is
    // cut off in the last picture too doesn't count against the way.
    return other->Object().layer != Layer_Dead && !other->invincible2All && isCutOff(feet, view, eye) &&
           !isCutOff(feet, last, watched + offset) && IsDrawn(*other) && isInSight(feet + Vec3::Up * kWaist);
  });
}

// Of those that the last picture shows whole, or not at all.
bool LastShot::CutsOffSigns(float part) {
  constexpr float kFar = 14;  // metres
  constexpr float kLargest = 6;
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return false;
  const auto shownIn = [&](const MeshRenderer& sign, const View& view, Vec3 eye) {
    // The mesh's own box is taken corner by corner, since the world box of a board that stands
    // askew would be larger than the board.
    const Bounds& box = sign.mesh->LocalBounds();
    Vec2 low{kInfinity, kInfinity};
    Vec2 high{-kInfinity, -kInfinity};
    for (int corner = 0; corner < 8; ++corner) {
      // Each bit of `corner` picks the low or high end of one axis: 5 is high x, low y, high z.
      const Vec3 own{corner & 1 ? box.max.x : box.min.x, corner & 2 ? box.max.y : box.min.y,
                     corner & 4 ? box.max.z : box.min.z};
      const Vec3 seen = Inverse(view.rotation) * (sign.Object().ToWorld(own) - eye);
      // Dividing by a depth of zero or less would give a false place, so a sign with even one
      // corner behind the lens counts as out.
      if (seen.z <= 0) return Shown::Out;
      // Scaled so that the edges of the picture are at -1 and 1. A sign from 0.8 to 1.2 across is
      // then cut off.
      const Vec2 place{seen.x / (seen.z * view.slope * camera->camera->Aspect()), seen.y / (seen.z * view.slope)};
      low = {std::min(low.x, place.x), std::min(low.y, place.y)};
      high = {std::max(high.x, place.x), std::max(high.y, place.y)};
    }
    if (low.x > 1 || high.x < -1 || low.y > 1 || high.y < -1) return Shown::Out;
    return low.x > -1 && high.x < 1 && low.y > -1 && high.y < 1 ? Shown::Whole : Shown::CutOff;
  };
  const View last = ViewOnWay(0);
  const View view = ViewOnWay(part);
  const Vec3 eye = watched + OffsetOnWay(part);
  return std::ranges::any_of(mission->Object().FindAllBelow<MeshRenderer>(), [&](const MeshRenderer* thing) {
    if (!thing->IsEnabled() || !thing->mesh) return false;
    const Bounds box = thing->WorldBounds();
    const bool isSign = IsFlat(thing->mesh->LocalBounds().Size() * thing->Object().Scale().x) &&
                        Length(box.Size()) < kLargest && Distance(box.Center(), eye) < kFar;
    if (!isSign || thing->Object().FindAbove<NpcController>() || thing->Object().FindAbove<EffectController>()) {
      return false;
    }
    return shownIn(*thing, view, eye) == Shown::CutOff && shownIn(*thing, last, watched + offset) != Shown::CutOff &&
           Vantage::IsDrawnFree(eye, box.Center());
  });
}

// Needs `watched`, `offset`, `size`, `wantedDrift` and `hasCompany` to be set, and leaves its
// choice in `approach`.
void LastShot::ChooseApproach() {
  constexpr float kShares[] = {1, 0.7f, 0.45f, 0.25f};  // of the longest way, as far as there is room
  constexpr float kPartsLeft[] = {1, 0.75f, 0.5f, 0.25f};
  constexpr float kStep = 0.25f;  // between those
  constexpr float kMoreForeground = 0.03f;
  const LyingFigure figure(*person);
  const float seen = figure.ShareSeen(watched + offset);
  const float foreground = LastShotPlace::ShareOfForeground(watched + offset, watched, size);
  const auto isClear = [&](float part) {
    const Vec3 place = watched + OffsetOnWay(part);
    // `kStep` must match the gaps in `kPartsLeft`, so that the legs join up: from 0.25 the next
    // point is 0, the last place itself.
    const Vec3 next = watched + OffsetOnWay(part - kStep);
    return Vantage::HasRoom(place) && Vantage::IsFree(place, next) && Vantage::IsDrawnFree(next, place) &&
           !CutsOffHeads(part) && !CutsOffSigns(part) && figure.ShareSeen(place) >= seen &&
           LastShotPlace::ShareOfForeground(place, watched, size) <= foreground + kMoreForeground;
  };
  // The way goes on as it drifts later.
  const float onwards = wantedDrift > 0 ? -1.0f : 1.0f;
  // Turn and rise in degrees, then what is added to the distance, as a share of it. The turn
  // shrinks to 0 on the way, so a start at -30 moves towards greater angles.
  const Approach aside{30 * onwards, 7, 0.8f, 0.8f};
  const Approach otherSide{-30 * onwards, 7, 0.8f, 0.8f};
  const Approach above{8 * onwards, 26, 0.6f, 0.6f};
  const Approach straight{0, 4, 0.8f, 0.8f};
  // Who or what stands behind him stays beside him in the picture.
  const Approach withCompany{14 * onwards, 0, 0.7f, 0.7f};
  const Approach withCompanyFromOtherSide{-14 * onwards, 0, 0.7f, 0.7f};
  // Another one in missions that follow one another.
  const bool isFirstFromAbove = GameController::Instance().GetMissionLevel() % 3 == 2;
  const std::vector<Approach> ways = hasCompany         ? std::vector{withCompany, withCompanyFromOtherSide, straight}
                                     : isFirstFromAbove ? std::vector{above, aside, otherSide, straight}
                                                        : std::vector{aside, above, otherSide, straight};
  // Every way is tried at one share before any is shortened further, so a full one from the other
  // side is preferred to a shorter one of the first kind.
  for (const float share : kShares) {
    for (const Approach& way : ways) {
      // Must be set before the test, because `isClear` reads it through `OffsetOnWay` and the two
      // checks for cut-off things. At a share of 0.45, a turn of 30 becomes 13.5 degrees.
      approach = {way.turn * share, way.rise * share, way.farther * share, way.wider * share};
      if (std::ranges::all_of(kPartsLeft, isClear)) return;
    }
  }
  // The last way tried has failed as well and mustn't stay in the member.
  approach = {};
}
