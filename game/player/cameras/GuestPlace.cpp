/*
 * Finds a place on the ground where a guest can stand behind a dead person and be seen whole in
 * the picture. For lays a grid of candidates over the ground behind the dead, gives each a worth,
 * and hands PlaceSearch a list of checks that lower this worth or refuse the place. The helpers
 * answer one question each about a place, and many of them compare things in picture units, which
 * Seen computes. The result is empty if no place is left.
 */
#include "game/player/cameras/GuestPlace.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "engine/animation/Animator.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Frustum.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/effects/EffectManager.h"
#include "game/npc/NpcController.h"
#include "game/npc/Support.h"
#include "game/player/cameras/Keepsake.h"
#include "game/player/cameras/PlaceSearch.h"
#include "game/player/cameras/ShownThing.h"
#include "game/player/cameras/Vantage.h"

namespace GuestPlace {
namespace {

bool IsFree(Vec3 foot, const Guest& guest) {
  constexpr float kShares[] = {0.29f, 0.68f};  // of his height
  constexpr float kOverGround = 0.2f;
  constexpr LayerMask kOthers = kSolidToTheDead | LayerMask::Of({Layer_Dead, Layer_Npc, Layer_Display});
  return std::ranges::all_of(kShares, [&](float share) {
    std::vector<Ref<Collider>> touched;
    // For a guest of 1.9 m the two spheres sit at about 0.55 and 1.29 m. The lower bound keeps
    // them 0.2 m off the ground if he is short or wide, or the ground itself would count as an
    // obstacle.
    const float height = std::max(share * guest.height, guest.radius + kOverGround);
    Physics().SphereAll(foot + Vec3::Up * height, guest.radius, kOthers, touched);
    return std::ranges::all_of(touched,
                               [&](const Ref<Collider>& part) { return part->Object().IsBelow(guest.object); });
  });
}

// From low down one wouldn't see the ground between the two.
bool SeemsToStandOn(const NpcController& dead, Vec3 foot, float radius, const Keepsake::View& view) {
  constexpr float kThickness = 0.14f;
  using enum HumanBone;
  constexpr HumanBone kParts[] = {Head, Chest, Hips, LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot};
  const Vec3 seen = Seen(foot, view);
  return std::ranges::any_of(kParts, [&](HumanBone bone) {
    const Vec3 part = dead.animator->Bone(bone)->Position();
    const Vec3 top = Seen(part + Vec3::Up * kThickness, view);
    // A part counts if it is within his width in the picture and its top is higher there than his
    // feet.
    return std::abs(top.x - seen.x) < radius / (view.slope * top.z) && top.y > seen.y;
  });
}

// Of what burns on, like a wreck. The flames may only be about to rise.
std::vector<Framing::Ball> Fires() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  std::vector<Framing::Ball> fires;
  for (const ParticleSystem* const flames :
       EffectManager::Instance().CurStreams(mission ? &mission->Object() : nullptr)) {
    if (flames->shader != "Blaze" || flames->stream.rate <= 0) continue;
    const float size = flames->stream.size.y * LargestScale(flames->Object().WorldMatrix());
    fires.push_back({flames->Object().Position(), size / 2});
  }
  return fires;
}

// Or behind the flames.
bool StandsInFire(Vec3 foot, float radius, const std::vector<Framing::Ball>& fires, const Keepsake::View& view) {
  const Vec3 way = Flat(foot - view.place);
  return std::ranges::any_of(fires, [&](const Framing::Ball& fire) {
    const Vec3 toFire = Flat(fire.center - view.place);
    // The point of the line from lens to foot that is nearest to the fire. With the foot 8 m away
    // and a fire 4 m along and 1 m aside, the share is 0.5 and the distance 1 m. A fire beyond him
    // gives a share of 1, so only its distance from him counts.
    const float share = Clamp01(Dot(toFire, way) / Dot(way, way));
    return Distance(way * share, toFire) < fire.radius + radius;
  });
}

// Of a thing there, how much he would hide who stands before it: from 0 to 1.
float ShareHidden(const Bounds& box, Vec3 foot, float radius, const Keepsake::View& view) {
  constexpr float kWidest = 6;  // metres: of a house, a part will do
  if (box.IsEmpty()) return 0;
  const Vec3 thing = Seen(box.Center(), view);
  const Vec3 guest = Seen(foot, view);
  const float width = Length(Flat(box.Size()));
  if (width > kWidest || thing.z < guest.z) return 0;
  // The distance at which the two would just touch in the picture. If it is 0.6 and their middles
  // are 0.3 apart, half is hidden.
  const float reach = width / 2 / (view.slope * thing.z) + radius / (view.slope * guest.z);
  return Clamp01(1 - std::abs(thing.x - guest.x) / reach);
}

}  // namespace

Vec3 Seen(Vec3 point, const Keepsake::View& view) {
  const Vec3 seen = Inverse(view.rotation) * (point - view.place);
  // Keeps a point at or behind the lens from dividing by zero or being mirrored. The returned z is
  // still the true depth in metres, which callers compare.
  const float depth = std::max(seen.z, 0.05f);
  return {seen.x / (view.slope * depth), seen.y / (view.slope * depth), seen.z};
}

std::optional<Vec3> For(const Guest& guest, const NpcController& dead, const Keepsake::View& view,
                        const std::vector<Framing::Ball>& taken) {
  constexpr float kStepBehind = 0.4f;
  constexpr float kWidest = 0.72f;  // of half the picture
  constexpr int kColumns = 6;       // on each side
  constexpr float kBestAside = 0.4f;
  constexpr float kFrame = 0.93f;
  constexpr float kApart = 0.42f;  // in halves of the picture's height
  constexpr float kAbove = 1;
  constexpr float kMostStep = 0.3f;
  const Vec3 hips = dead.animator->Bone(HumanBone::Hips)->Position();
  const Vec3 head = dead.animator->Bone(HumanBone::Head)->Position();
  const Vec3 ahead = Normalize(Flat(view.rotation * Vec3::Forward));
  const Vec3 right = Cross(Vec3::Up, ahead);
  const float toDead = Dot(hips - view.place, ahead);
  // Makes a positive product with `aside` mean the side of the legs, whichever way he lies.
  const float towardsLegs = Seen(hips, view).x > Seen(head, view).x ? 1 : -1;
  const MissionCtrl* const mission = MissionCtrl::Current();
  const Bounds named = mission && mission->backdrop ? ShownThing::BoundsOf(*mission->backdrop) : Bounds();
  const std::vector<Framing::Ball> fires = Fires();
  std::vector<PlaceSearch::Candidate> places;
  for (float behind = guest.nearest; behind <= guest.farthest; behind += kStepBehind) {
    for (int column = -kColumns; column <= kColumns; ++column) {
      const float aside = static_cast<float>(column) / kColumns * kWidest;
      const float depth = toDead + behind;
      // Turns a share of half the picture's width into metres at that depth. This is exact only
      // for a level camera, so a check below measures the place in the picture again.
      const Vec3 place = view.place + ahead * depth + right * (aside * view.aspect * view.slope * depth);
      // Nearer is better, and so is 0.4 of the way to the edge on the side of the legs. At 1.2 m
      // behind and column 3 there, the worth is -0.3 - 0.04 = -0.34.
      places.push_back({{place.x, hips.y, place.z}, -behind / 4 - std::abs(aside * towardsLegs - kBestAside)});
    }
  }
  const auto refuse = [](PlaceSearch::Candidate& one, bool isBad) {
    // No cost that a later check takes off can bring such a place back.
    if (isBad) one.worth = -kInfinity;
  };
  const auto groundAt = [](Vec3 place) {
    // The ray starts above the point, or it would miss ground that is a little higher.
    return Physics().RayNearest({place + Vec3::Up * kAbove, -Vec3::Up}, 2 * kAbove, kGroundOfTheDead);
  };
  // Beside who lies there, the top of a parked car is no place to stand.
  const auto belowDead = groundAt(hips);
  const bool isOnGround = belowDead && belowDead->object->tag == Tag_Ground;
  const auto best = PlaceSearch::Best(
      places, -kInfinity,
      {[&](PlaceSearch::Candidate& one) {
         const auto below = groundAt(one.place);
         // The later checks measure from this point on the ground, so this one has to be first in
         // the list.
         if (below) one.place = below->point;
         refuse(one, !below || std::abs(below->point.y - hips.y) > kMostStep || Water::Covers(one.place) ||
                         Water::IsSurface(one.place) || (isOnGround && below->object->tag == Tag_Building) ||
                         StandsInFire(one.place, guest.radius, fires, view));
       },
       [&](PlaceSearch::Candidate& one) {
         // Rather with what he may hold up.
         constexpr float kRaised = 1.25f;
         constexpr float kWorthOfRaised = 1;
         // This costs as much as standing four metres farther back, so he moves away for it only
         // if that is enough and nothing else is lost. The place isn't refused, as his own height
         // may still fit.
         if (Seen(one.place + Vec3::Up * (kRaised * guest.height), view).y > kFrame) one.worth -= kWorthOfRaised;
         one.worth -= ShareHidden(named, one.place, guest.radius, view);
         const Vec3 crown = Seen(one.place + Vec3::Up * guest.height, view);
         const float half = guest.radius / (view.slope * crown.z);
         const bool isWhole = crown.y < kFrame && std::abs(crown.x) + half < view.aspect;
         refuse(one, !isWhole || std::ranges::any_of(taken, [&](const Framing::Ball& other) {
                  const Vec3 seen = Seen(other.center, view);
                  const float halfOfOther = other.radius / (view.slope * seen.z);
                  // Only the sideways distance counts, whatever the depth: one who stands far
                  // behind another would still be covered by him.
                  return std::abs(seen.x - crown.x) < std::max(kApart, half + halfOfOther);
                }));
       },
       [&](PlaceSearch::Candidate& one) { refuse(one, SeemsToStandOn(dead, one.place, guest.radius, view)); },
       [&](PlaceSearch::Candidate& one) { refuse(one, !IsFree(one.place, guest)); },
       [&](PlaceSearch::Candidate& one) {
         constexpr float kShares[] = {0.53f, 0.87f};
         constexpr float kSlender = 0.45f;
         constexpr float kEdge = 0.85f;
         const auto isSeen = [&](Vec3 part) {
           return Vantage::IsFree(view.place, part) && Vantage::IsDrawnFree(view.place, part);
         };
         // A wide guest is tested at both sides instead of the middle: with a radius of 1 m, 0.85
         // m to the left and right. For a slender one the offset is zero, and one line of sight at
         // each height will do.
         const Vec3 toEdge = guest.radius < kSlender ? Vec3::Zero : right * (kEdge * guest.radius);
         refuse(one, !std::ranges::all_of(kShares, [&](float share) {
                  const Vec3 part = one.place + Vec3::Up * (share * guest.height);
                  return isSeen(part + toEdge) && (toEdge == Vec3::Zero || isSeen(part - toEdge));
                }));
       },
       [&](PlaceSearch::Candidate& one) {
         constexpr float kCostOfPost = 0.7f;
         // A post over his head is only a flaw, worth 2.8 metres of distance, and is accepted if
         // the other places are worse.
         if (Vantage::HasPostAbove(view.place, one.place + Vec3::Up * guest.height)) one.worth -= kCostOfPost;
       }});
  return best ? std::optional(best->place) : std::nullopt;
}

}  // namespace GuestPlace
