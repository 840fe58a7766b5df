/*
 * Finds out where a target can be hit by following the bullet itself through the physics world.
 * MostExposed tries points on the hit zones and rates each by Exposure, which, like IsInSight and
 * VisibleWidth, asks IsHitThrough. That one looks at the first impact of a Flight, while Endangers
 * looks at all of them. A Flight takes its layers from the player's controller, so there must be
 * one.
 */
#include "app/script/marksman/Spot.h"

#include <algorithm>

#include "app/script/Targets.h"
#include "app/script/Words.h"
#include "engine/physics/PhysicsWorld.h"
#include "game/core/Layers.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/BulletPath.h"

namespace {

constexpr float kBeyondSpot = 60;  // metres for which a bullet is followed behind its target
constexpr float kNearMark = 1.5f;  // what is hit so near to a bare mark counts as the mark
// Metres around a spot at which it is asked whether a miss would still hit.
constexpr float kMargins[] = {0.04f, 0.09f};
// Four directions at each of two margins, so 8 when every near miss would still hit.
constexpr int kFullExposure = 4 * std::size(kMargins);

// The impacts point into the hits.
struct Flight {
  std::vector<RayHit> hits;
  std::vector<BulletImpact> impacts;

  // The ray goes on behind the point, so that Endangers learns who stands there: for a point at
  // 100 m it is 160 m long.
  Flight(Vec3 eye, Vec3 point) {
    const LayerMask layers = PlayerController::Instance->shootMask;
    Physics().RayAll({eye, Normalize(point - eye)}, Distance(eye, point) + kBeyondSpot, layers, hits);
    impacts = FollowBullet(hits, Penetration::Yes);
  }
};

Vec3 RightOf(Vec3 sight) { return Normalize(Cross(Vec3::Up, sight)); }

// A tank before the hull, a chest before the head, and that before limbs. The spine's node carries the groin.
int RankOf(const Collider* collider) {
  const SceneObject& object = collider->Object();
  if (object.tag == Tag_VitalPart || object.name == "chest") return 0;
  return object.tag == Tag_NpcHead ? 1 : 2;
}

std::vector<Collider*> HitZonesOf(const SceneObject& part, const SceneObject& target) {
  std::vector<Collider*> zones = part.FindAllBelow<Collider>();
  std::erase_if(zones, [&](const Collider* zone) {
    // Somebody sitting in a targeted car has colliders below it too, but they are his and not the
    // car's, so they are dropped. When the target is the person himself or a part of him, they
    // stay.
    const NpcController* const person = zone->Object().FindAbove<NpcController>();
    const bool isPassenger = person && !IsPartOf(&target, person->Object());
    return isPassenger || !zone->Object().Find<IHitAble>();
  });
  // Stable, so zones of equal rank keep the order in which they were found.
  std::ranges::stable_sort(zones, {}, RankOf);
  return zones;
}

}  // namespace

std::optional<Spot> Spot::MiddleOf(SceneObject& target, std::string_view part) {
  if (SceneObject* const anchor = target.Descendant(part.empty() ? "chest" : part)) return Spot{&target, anchor, {}};
  if (!part.empty()) return std::nullopt;
  const std::vector<Collider*> zones = HitZonesOf(target, target);
  if (zones.empty()) return Spot{&target, &target, {}};
  SceneObject& zone = zones.front()->Object();
  // The collider's middle may lie away from its object's origin, so it is kept as an offset in
  // that object's space and moves with it.
  return Spot{&target, &zone, zone.ToLocal(zones.front()->Placed().pose.position)};
}

std::optional<Spot> Spot::MostExposed(SceneObject& target, std::string_view part, Vec3 eye) {
  SceneObject* const where = part.empty() ? &target : target.Descendant(part);
  if (!where) Fail("{0} has no part '{1}'", target.name, part);

  const std::vector<Collider*> zones = HitZonesOf(*where, target);
  if (zones.empty()) {
    const Spot mark{&target, where, {}};
    return mark.IsInSight(eye) ? std::optional(mark) : std::nullopt;
  }

  std::optional<Spot> best;
  // Hidden points also rate -1 and so can never win, while a visible one wins even if none of its
  // margins would hit.
  int bestExposure = -1;
  for (const Collider* const zone : zones) {
    const PlacedShape shape = zone->Placed();
    const Vec3 centre = shape.pose.position;
    const float step = shape.Reach() * 0.4f;
    const Vec3 right = RightOf(centre - eye);
    // Tries the centre of each zone, then 40% of its reach up, down, right and left. A point with
    // full exposure is taken at once, and as the zones come by rank, an open chest ends the search
    // before the head is tried. Otherwise only a better rating replaces the best: a head with 7
    // beats a chest with 6, but a head with 6 doesn't.
    for (const Vec3 aside : {Vec3::Zero, Vec3::Up, -Vec3::Up, right, -right}) {
      const Spot spot{&target, &zone->Object(), zone->Object().ToLocal(centre + aside * step)};
      const int exposure = spot.IsInSight(eye) ? spot.Exposure(eye) : -1;
      if (exposure == kFullExposure) return spot;
      if (exposure > bestExposure) std::tie(best, bestExposure) = std::pair(spot, exposure);
    }
  }
  return best;
}

// Only the first impact counts, so whatever stops or meets the bullet earlier hides the target. A
// bare mark can't be hit itself, so it is enough that nothing is struck more than 1.5 m before it:
// for a mark at 50 m, an impact at 48.6 m passes and one at 48.4 m doesn't.
bool Spot::IsHitThrough(Vec3 eye, Vec3 point) const {
  const Flight flight(eye, point);
  const BulletImpact* const first = flight.impacts.empty() ? nullptr : &flight.impacts.front();
  if (first && first->target && IsPartOf(first->hit->object.Get(), *target)) return true;
  if (first && first->hit->object == anchor) return true;
  const bool isBareMark = !CanLive(*target);
  return isBareMark && (!first || first->hit->distance > Distance(eye, point) - kNearMark);
}

int Spot::Exposure(Vec3 eye) const {
  const Vec3 right = RightOf(Position() - eye);
  int hits = 0;
  for (const float margin : kMargins) {
    for (const Vec3 aside : {right, -right, Vec3::Up, -Vec3::Up}) {
      hits += IsHitThrough(eye, Position() + aside * margin);
    }
  }
  return hits;
}

bool Spot::Endangers(Vec3 eye, const Expendable& isExpendable) const {
  const Flight flight(eye, Position());
  // Takes in everybody on the bullet's way, before the target or behind it. The dead, the target
  // himself and the expendable don't count.
  return std::ranges::any_of(flight.impacts, [&](const BulletImpact& impact) {
    const auto* const bone = dynamic_cast<const NpcCollider*>(impact.target);
    const NpcController* const person = bone ? bone->GetNpcCtrl() : nullptr;
    return person && person->IsAlive() && !IsPartOf(&person->Object(), *target) && !isExpendable(*person);
  });
}

float Spot::VisibleWidth(Vec3 eye, float most) const {
  constexpr int kSteps = 24;
  // Takes 49 samples across, from `most` degrees on one side to `most` on the other, and each hit
  // adds a 24th of `most`. With 2 degrees and 12 hits the width is 1 degree; from 24 hits on it
  // stays at 2.
  const Vec3 step = RightOf(Position() - eye) * (Distance(eye, Position()) * Radians(most) / kSteps);
  int hits = 0;
  for (int i = -kSteps; i <= kSteps; ++i) hits += IsHitThrough(eye, Position() + step * static_cast<float>(i));
  return most * (static_cast<float>(std::min(hits, kSteps)) / kSteps);
}
