#include "game/player/cameras/KillStand.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/base/CatchUp.h"
#include "engine/physics/PhysicsWorld.h"
#include "game/npc/NpcController.h"
#include "game/npc/Support.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/cameras/KillVictim.h"
#include "game/player/cameras/PlaceSearch.h"

namespace {

constexpr int kWholeLikeness = 3;
constexpr float kLeashWhenDown = 0.4f;
constexpr float kLeashWhenDriving = 0.02f;  // or the car's next pillar would come before him

}  // namespace

KillStand::KillStand(const KillVictim& victim, Vec3 atImpact, float metres, float height)
    : victim(victim), metres(metres), atImpact(atImpact), heightAtHit(victim.Hips().y), hipsFollowed(victim.Hips()) {
  if (victim.IsDriving()) leash = kLeashWhenDriving;
  atRest = PlaceToWatchFall(height);
}

// He falls past the lens, and the camera sinks with him: from a little above the ground one feels his weight.
std::optional<Vec3> KillStand::PlaceBesideFall(float height) const {
  constexpr float kMiddleOfFall = 0.6f;                       // metres from his feet
  constexpr float kTurns[] = {0, 20, -20, 40, -40, 60, -60};  // degrees from square to his way
  constexpr float kHigher = 0.55f;                            // metres, where something low stands before him
  constexpr float kRanges[] = {1, 0.75f, 0.6f};
  constexpr float kNearest = 2;        // metres: nearer, he would fall out of the picture
  constexpr float kWorthOfSquare = 2;  // against the last turn
  constexpr float kWorthOfLowness = 1.5f;
  constexpr float kWorthOfRoom = 4;
  constexpr float kWorthOfSight = 12;
  constexpr float kWorthOfWhole = 40;
  constexpr float kWorthOfDepth = 2;
  constexpr float kWorthOfOpenness = 12;
  constexpr float kLeast = -10;
  constexpr float kStepsBack[] = {0, 0.6f, 1.2f};
  constexpr float kCostOfStaying = 3.5f;
  constexpr float kCostOfHisWay = 5;  // he would fall onto the lens
  constexpr float kCostOfSoles = 24;  // or away from it, and would be a pair of soles
  constexpr float kFromBehind = 0.7f;
  constexpr float kLevel = 0.5f;  // metres up for each one aside
  constexpr float kCostOfSteepness = 24;
  // Whoever stands there makes way.
  constexpr LayerMask kSet = Vantage::kObstacles & ~LayerMask::Of({Layer_Npc});
  const KillVictim::Body lying = victim.AsHeWillLie(kSet);
  const Vec3 feet = lying.back().center;
  const Vec3 middle = feet + victim.wayOfFall * kMiddleOfFall;
  const Vec3 across = Cross(Vec3::Up, victim.wayOfFall);
  const Vec3 side = across * (Dot(atImpact - feet, across) < 0 ? -1.0f : 1.0f);
  const Framing::Ball standing[] = {victim.CloseUp().front(), lying.back()};
  const Framing::Ball leaning[] = {{(standing[0].center + lying.front().center) / 2}, lying.back()};

  const auto isFree = [&](Vec3 from, Vec3 to) {
    return !Vantage::Obstacle(from, Normalize(to - from), Distance(from, to), kSet);
  };
  const auto costOfSoles = [&](Vec3 place) {
    return kCostOfSoles * std::max(Dot(Normalize(Flat(middle - place)), victim.wayOfFall) - kFromBehind, 0.0f);
  };
  std::vector<PlaceSearch::Candidate> places;
  for (const float turn : kTurns) {
    for (const float above : {height, height + kHigher, height + 2 * kHigher}) {
      for (const float range : kRanges) {
        const Vec3 place = middle + Quat::Euler(0, turn, 0) * side * (range * metres) + Vec3::Up * above;
        const bool isTooNear = range < 1 && range * metres < kNearest;
        if (isTooNear || !Vantage::HasRoom(place, kSet) || !isFree(atImpact, place)) continue;
        places.push_back({place, -kWorthOfSquare * std::abs(turn) / 60 - kWorthOfLowness * (above - height) -
                                     kWorthOfRoom * (1 - range) - costOfSoles(place)});
        break;
      }
    }
  }
  // In a room one rather stays with him than looks in through its window.
  for (const float back : kStepsBack) {
    const Vec3 place = atImpact + Normalize(Flat(atImpact - feet)) * back;
    if (Length(Flat(place - middle)) < kNearest) continue;
    if (!Vantage::HasRoom(place, kSet) || !isFree(atImpact, place)) continue;
    const float inHisWay = std::max(Dot(Normalize(Flat(place - feet)), victim.wayOfFall), 0.0f);
    const float steepness = std::max((place.y - middle.y) / Length(Flat(place - middle)) - kLevel, 0.0f);
    places.push_back(
        {place, -kCostOfStaying - back - kCostOfHisWay * inHisWay - kCostOfSteepness * steepness - costOfSoles(place)});
  }
  const auto best = PlaceSearch::Best(
      places, kLeast,
      {[&](PlaceSearch::Candidate& one) {
         one.worth -=
             kWorthOfSight * (2 - Vantage::ShareSeen(one.place, lying) - Vantage::ShareSeen(one.place, standing));
       },
       [&](PlaceSearch::Candidate& one) {
         constexpr float kStagger = 1.6f;  // metres: he may do so behind a window's frame
         one.worth -= kWorthOfOpenness * Vantage::ShareHiddenAbout(one.place, middle + Vec3::Up / 2, kStagger);
       },
       [&](PlaceSearch::Candidate& one) {
         one.worth -= kWorthOfDepth * (1 - Vantage::DepthBehind(middle + Vec3::Up, Flat(middle - one.place)));
       },
       [&](PlaceSearch::Candidate& one) {
         for (const Vec3 from : {one.place, (atImpact + one.place) / 2}) {
           one.worth -=
               kWorthOfWhole * std::max(Vantage::ShareCrossed(from, standing), Vantage::ShareCrossed(from, leaning));
         }
       }});
  return best ? std::optional(best->place) : std::nullopt;
}

// From all its way there, no post may stand before him.
Vec3 KillStand::PlaceToWatchFall(float height) const {
  constexpr float kTurns[] = {0, 25, -25, 50, -50, 75, -75};  // degrees round him
  constexpr float kPartsOfWay[] = {1, 0.5f};
  constexpr float kBackFromSeat = 0.3f;  // by the distance from which one has seen the impact
  if (victim.IsDriving()) {
    const Vec3 place = atImpact + (atImpact - victim.goal) * kBackFromSeat + Vec3::Up * kBackFromSeat / 2;
    if (Vantage::HasRoom(place) && Vantage::IsFree(atImpact, place)) return place;
  }
  if (const auto beside = PlaceBesideFall(height)) return *beside;
  const KillVictim::Body lying = victim.AsHeWillLie();
  const Vec3 wish = PlaceSearch::Above(lying, metres, atImpact, PlaceSearch::Move::Glide).value_or(atImpact);
  const Vec3 feet = lying.back().center;
  const Framing::Ball standing[] = {victim.CloseUp().front(), lying.back()};
  const Framing::Ball leaning[] = {{(standing[0].center + lying.front().center) / 2}, lying.back()};

  Vec3 best = wish;
  float least = kInfinity;
  for (const float turn : kTurns) {
    if (least == 0) break;
    const Vec3 place = feet + Quat::Euler(0, turn, 0) * (wish - feet);
    if (turn != 0 && (!Vantage::HasRoom(place) || !Vantage::IsFree(atImpact, place))) continue;
    float crossed = 0;
    for (const float part : kPartsOfWay) {
      const Vec3 from = Lerp(atImpact, place, part);
      crossed = std::max({crossed, Vantage::ShareCrossed(from, standing), Vantage::ShareCrossed(from, leaning)});
    }
    if (crossed >= least) continue;
    least = crossed;
    best = place;
  }
  return best;
}

void KillStand::GoRoundWound(float seconds) {
  constexpr float kDegrees = 16;                     // a second
  if (!victim.person || victim.IsDriving()) return;  // his car's pillars are as near
  const Vec3 way = atImpact - victim.goal;
  const float aside = Dot(Normalize(Cross(Vec3::Up, way)), Vantage::GazeOf(*victim.person));
  const Vec3 place = victim.goal + Quat::Euler(0, aside * kDegrees * seconds, 0) * way;
  if (Vantage::HasRoom(place) && Vantage::IsFree(place, victim.goal)) atImpact = place;
}

bool KillStand::IsHiddenOnTheWay(float pulledBack) const {
  if (!victim.person || atImpact == atRest || victim.sunkAt || victim.IsDriving()) return false;
  constexpr float kTrunk = 0.2f;  // metres: from low down, a hump of the ground may hide its lower half
  const Vec3 chest = victim.person->animator->Bone(HumanBone::Chest)->Position() + Vec3::Up * kTrunk;
  if (!Vantage::IsFree(At(pulledBack), chest) || !Vantage::IsDrawnFree(At(pulledBack), chest)) return true;
  // Or no more of him than his chest is left over a crate.
  constexpr float kLeastSeen = 0.45f;
  return pulledBack == 1 && Vantage::ShareSeen(atRest, victim.Whole()) < kLeastSeen;
}

Vec3 KillStand::FallAlong() {
  if (!victim.person || victim.sunkAt) return Vec3::Zero;
  const Vec3 sailed = SailAlong();
  // Who comes down from a pedestal is seen at the height of his eyes. Who falls far leaves the camera behind: from
  // above, one sees the ground rush up to him.
  constexpr float kLeashDown = 0.9f;
  constexpr float kFarFall = 2;
  constexpr float kShareLeftBehind = 0.3f;
  constexpr float kFarthestBehind = 2.2f;
  const float far = heightAtHit - victim.Hips().y - kFarFall;
  const float leashDown = std::min(kLeashDown, leash) + Clamp(kShareLeftBehind * far, 0, kFarthestBehind);
  const Vec3 way = victim.Hips() - hipsFollowed;
  const Vec3 step =
      Flat(way) * (1 - leash / std::max(Length(Flat(way)), leash)) + Vec3::Up * std::min(way.y + leashDown, 0.0f);
  hipsFollowed += step;
  if (step == Vec3::Zero) return sailed;
  // Not down behind a rail, to where a plinth hides his head, or through an awning.
  constexpr float kClearance = 0.6f;
  const auto isOpen = [&](Vec3 way) {
    const Vec3 beyond = atRest + way + Normalize(way) * kClearance;
    return Vantage::IsFree(atRest, atRest + way) && Vantage::IsDrawnFree(atRest, beyond);
  };
  const Framing::Ball trunk[] = {victim.CloseUp().front(), {victim.Hips()}};
  const float seen = Vantage::ShareSeen(atRest, trunk);
  for (const Vec3 way : {step, Flat(step)}) {
    if (!isOpen(way) || Vantage::ShareSeen(atRest + way, trunk) < seen) continue;
    atImpact += way;
    atRest += way;
    return sailed + way;
  }
  return sailed;
}

std::optional<Vec3> KillStand::PlaceAboveFall() const {
  constexpr float kFarFall = 2;  // metres
  constexpr float kAbove = 2.8f;
  constexpr float kAside = 1.6f;
  if (!victim.person || victim.sunkAt || heightAtHit - victim.Hips().y < kFarFall) return std::nullopt;
  const Framing::Ball trunk[] = {victim.CloseUp().front(), {victim.Hips()}};
  if (Vantage::ShareSeen(atRest, trunk) == 1) return std::nullopt;
  // He may fall through an awning: from above it, one would see no more of him from then on.
  constexpr float kDeepest = 60;
  constexpr float kOverGround = 0.3f;
  const auto below = Physics().RayNearest({victim.Hips(), -Vec3::Up}, kDeepest, kGroundOfTheDead);
  const Vec3 landing = below ? below->point + Vec3::Up * kOverGround : victim.Hips();
  const auto seesFall = [&](Vec3 place) {
    return Vantage::HasRoom(place) && Vantage::ShareSeen(place, trunk) == 1 && Vantage::IsDrawnFree(place, landing);
  };
  constexpr float kTurns[] = {0, 90, -90, 180};
  const Vec3 side = Normalize(Flat(atRest - victim.Hips()));
  for (const float turn : kTurns) {
    const Vec3 place = victim.Hips() + Quat::Euler(0, turn, 0) * side * kAside + Vec3::Up * kAbove;
    if (seesFall(place)) return place;
  }
  // From below, he comes down through it.
  constexpr float kLow = 0.8f;
  constexpr float kAsideBelow = 3.4f;
  for (const float turn : kTurns) {
    const Vec3 place = landing + Quat::Euler(0, turn, 0) * side * kAsideBelow + Vec3::Up * kLow;
    if (seesFall(place)) return place;
  }
  return std::nullopt;
}

// Or a ship's funnel would come before the lens.
Vec3 KillStand::SailAlong() {
  const VehicleController* const carrier = victim.person->CurVehicle();
  if (!carrier) return Vec3::Zero;
  const Vec3 before = std::exchange(carriedTo, carrier->Object().Position());
  if (before == Vec3::Zero) return Vec3::Zero;
  const Vec3 step = carriedTo - before;
  hipsFollowed += step;
  atImpact += step;
  atRest += step;
  return step;
}

void KillStand::GiveWay(float pulledBack, float seconds) {
  constexpr float kNearest = 1.5f;
  constexpr float kNearestFoot = 1.6f;  // its sole would fill the picture
  constexpr float kSpeed = 12;          // how eagerly, per second
  if (victim.IsDriving() || victim.sunkAt || !victim.person) return;
  const auto missing = [place = At(pulledBack)](Vec3 part, float nearest) {
    const Vec3 way = Flat(place - part);
    return Normalize(way) * std::max(nearest - Length(way), 0.0f);
  };
  Vec3 wanted = missing(victim.Hips(), kNearest);
  for (const HumanBone foot : {HumanBone::LeftFoot, HumanBone::RightFoot}) {
    const Vec3 way = missing(victim.person->animator->Bone(foot)->Position(), kNearestFoot);
    if (Length(way) > Length(wanted)) wanted = way;
  }
  const Vec3 step = wanted * CatchUpShare(kSpeed, seconds);
  if (step == Vec3::Zero || !Vantage::HasRoom(atRest + step) || !Vantage::IsFree(atRest, atRest + step)) return;
  atImpact += step;
  atRest += step;
}

void KillStand::StayWithHim() {
  if (!victim.person || victim.sunkAt) return;
  hipsFollowed = victim.Hips();
  leash = kLeashWhenDown;
}

bool KillStand::LookForBody(bool isFirstLook) {
  constexpr float kLeastSeen = 0.8f;       // of the body, as it has fallen
  constexpr float kLeastSeenLater = 0.4f;  // one more cut must be worth it
  constexpr float kWorthOfCut = 0.3f;
  constexpr float kFarthest = 1.4f;  // by the usual distance
  const KillVictim::Body body = victim.Whole();
  // His car hides his legs from everywhere.
  if (victim.IsDriving() && Vantage::ShareSeen(atRest, victim.CloseUp()) == 1) return false;
  const float seen = Vantage::ShareSeen(atRest, body);
  const bool isNear = Distance(atRest, body.back().center) < kFarthest * metres;
  if (isNear && !isFirstLook && seen >= kLeastSeenLater) return false;
  const bool isFree =
      isNear && atRest != atImpact && seen >= kLeastSeen && Vantage::ShareSeen(atRest, victim.CloseUp()) == 1;
  const int likeness = LikenessFrom(atRest);
  if (isFree && likeness == kWholeLikeness) return false;

  const Vec3 gaze = victim.person && !victim.sunkAt ? Vantage::GazeOf(*victim.person) : Vec3::Zero;
  const auto place = PlaceSearch::Above(body, metres, atRest, PlaceSearch::Move::Cut, gaze);
  if (!place || (isFree && LikenessFrom(*place) <= likeness)) return false;
  if (isNear && Vantage::ShareSeen(*place, body) < (isFirstLook ? seen : seen + kWorthOfCut)) return false;
  CutTo(*place);
  return true;
}

// One knows him by his face, and by his figure unless it is foreshortened to a heap of clothes or cut by a post.
int KillStand::LikenessFrom(Vec3 place) const {
  constexpr float kLying = 0.9f;   // metres from his head to his feet
  constexpr float kEndOn = 0.85f;  // the cosine of the angle to his length
  constexpr float kCrossed = 0.05f;
  if (!victim.person || victim.sunkAt) return kWholeLikeness;
  const KillVictim::Body body = victim.Whole();
  const Vec3 length = Flat(body.front().center - body.back().center);
  const Vec3 way = Flat(place - body.back().center);
  const bool isEndOn = Length(length) > kLying && std::abs(Dot(Normalize(length), Normalize(way))) > kEndOn;
  const bool isCrossed = Vantage::ShareCrossed(place, body) > kCrossed;
  return (Vantage::IsFaceTurnedTo(place, *victim.person) ? 1 : 0) + (isEndOn ? 0 : 1) + (isCrossed ? 0 : 1);
}

void KillStand::Drift(float seconds) {
  constexpr float kStart = 1.5f;
  drift = Lerp(drift, driftWanted, CatchUpShare(kStart, seconds));
  CutTo(PlaceAround(drift * seconds));
}

void KillStand::ChooseDrift() {
  constexpr float kDrift = 4;      // degrees a second
  constexpr float kLookAhead = 3;  // seconds
  const KillVictim::Body body = victim.Whole();
  const float seen = Vantage::ShareSeen(atRest, body);
  const float crossed = Vantage::ShareCrossed(atRest, body);
  const auto isGood = [&](float degrees) {
    const Vec3 place = PlaceAround(degrees * kLookAhead / 2);
    return Vantage::HasRoom(place) && Vantage::ShareSeen(place, body) >= seen &&
           Vantage::ShareCrossed(place, body) <= crossed;
  };
  if (drift != 0) {
    if (!isGood(driftWanted)) driftWanted = 0;  // rather than turn back
    return;
  }
  driftWanted = 0;
  for (const float wanted : {-kDrift, kDrift}) {
    if (isGood(wanted)) driftWanted = wanted;
  }
}

Vec3 KillStand::PlaceAround(float degrees) const {
  return hipsFollowed + Quat::Euler(0, degrees, 0) * (atRest - hipsFollowed);
}
