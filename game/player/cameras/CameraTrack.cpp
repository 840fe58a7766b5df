/*
 * Plans a film's whole camera path in the constructor, after which `At` only evaluates it.
 * `PlanRide` picks the side and swing of a ride beside the bullet, with a table of freedoms that
 * says how far out the camera may be at each step. `PlanWayside` may then fix a place half way,
 * and `PlanLookout` one beside the victim. Either can swap the side of the ride, so that a cut
 * doesn't reverse the flight in the picture. Candidates are compared by worth, a product of
 * shares, so one bad share is enough to sink a place.
 */
#include "game/player/cameras/CameraTrack.h"

#include <algorithm>
#include <optional>
#include <tuple>
#include <utility>
#include <vector>

#include "engine/district/District.h"
#include "game/npc/NpcController.h"
#include "game/player/cameras/PlaceSearch.h"

namespace {

constexpr Vec3 kSlipstream{0, 0.035f, -0.45f};
constexpr Vec3 kSlipstreamAtImpact{0, 0.035f, -1.1f};  // out of the way of a victim who doubles up
constexpr float kFallBackFrom = 0.8f;
constexpr int kFreedomsTried = 5;
constexpr float kSwings[] = {0, 27, 54};  // farther round him, he would hide the bullet
constexpr float kSwingFrom = 0.82f;       // progress
constexpr float kCostOfSwing = 0.002f;    // a degree: of calm
constexpr float kWorthOfNape = 0.4f;      // against a face
constexpr float kWorthOfHidden = 0.2f;
constexpr float kWorthOfWallAtFirst = 0.45f;
constexpr float kWorthOfBarrelAtFirst = 0.5f;  // from right behind it, one sees neither the rifle nor who holds it
constexpr float kClearAt[] = {0.8f, 0.9f, 1};  // progress
constexpr float kLeastWorthOfRide = 0.5f;
constexpr float kWorthOfUnwantedRide = 0.6f;
constexpr float kWorthOfWoundBehindArm = 0.4f;
constexpr float kLeavesHiddenVictimFrom = 0.75f;  // progress: from then on bullet and victim fit into one picture
constexpr float kFartherAtFirst = 0.3f;           // by itself: it comes nearer while it waits
constexpr float kLookoutTurns[] = {25, -25, 50, -50, 75, -75, 100, -100, 125, -125, 150, -150, 165, -165};  // degrees
constexpr float kLookoutLifts[] = {22, 45};  // or as the film wishes
constexpr float kHalfWay = 0.42f;            // progress
constexpr float kShortestPass = 12;          // metres to there, and from there on
constexpr Vec3 kBesideWay[] = {{0.42f, -0.1f, 0}, {-0.42f, -0.1f, 0}, {0.3f, 0.3f, 0}};
constexpr float kCostOfRail = 0.6f;  // across all of him
constexpr float kAnkles = 0.2f;
constexpr int kOrbitsTried = 5;
constexpr float kNextOrbit = 0.7f;
constexpr float kWorthOfProfile = 0.72f;
constexpr float kCostOfLift = 0.006f;  // a degree
constexpr float kCostOfForeground = 1.6f;
constexpr float kCostOfTurn = 0.03f;  // of the bullet's direction in the picture
constexpr float kCostOfTurnAfterWayside = 0.15f;
constexpr float kCostOfTurnOfRunner = 0.25f;
constexpr float kLeastRoomToKeep = 0.7f;  // of a ride's, on the other side of the bullet
// For the room about a camera the display layer counts too. The victim is on it, and the camera
// mustn't end up inside him.
constexpr LayerMask kInTheWay = Vantage::kObstacles | LayerMask::Of({Layer_Display});
constexpr float kFastestTuck = 0.09f;  // freedom given up or regained in one step

}  // namespace

CameraTrack::CameraTrack(const BulletRoute& route, Offsets offsets, const Victim& victim, const Cut& cut)
    : route(route), offsets(std::move(offsets)), waysideFrom(cut.waysideFrom), waysideUntil(cut.waysideUntil) {
  // The order matters. The later plans read the ending and freedoms chosen here, and the lookout
  // is judged by whether a wayside has been found.
  const float worth = PlanRide(victim);
  if (waysideUntil > kFromStart) PlanWayside();
  if (cut.at < 1 || worth < kLeastWorthOfRide) PlanLookout(victim, cut, worth);
}

// Weighs two sides with three swings each. Face, swing and first picture are rated at once; the
// view of the victim and the room along the way, which take many more tests, are left to the steps
// given to `PlaceSearch::Best`.
float CameraTrack::PlanRide(const Victim& victim) {
  struct Candidate {
    Ending ending;
    float worth = 0;
    Freedoms freedoms{};
  };
  std::vector<Candidate> candidates;
  const float depths[] = {DepthAtFirst(1), DepthAtFirst(-1)};
  for (const float side : {1.0f, -1.0f}) {
    for (const float swing : kSwings) {
      // `Place` and `Plan` read the member, so each candidate is lent to it in turn. The winner is
      // put there at the end.
      ending = {side, swing};
      // A swing of 54 degrees costs 0.108, so it pays only where it shows clearly more of the
      // face.
      const float worth = WorthOfFace(victim, Place(1, 1)) * (1 - kCostOfSwing * swing);
      candidates.push_back({ending, worth * Lerp(kWorthOfWallAtFirst, 1, depths[side > 0 ? 0 : 1])});
    }
  }

  const auto lookForView = [&](Candidate& one) {
    ending = one.ending;
    float clear = 1;
    // The worst of the three moments counts, seen from as far out as the camera wishes. Whether it
    // has room to be there is for the next step.
    for (const float progress : kClearAt) clear = std::min(clear, ShareOfClearView(victim, Place(progress, 1)));
    one.worth *= clear;
  };
  const auto lookForRoom = [&](Candidate& one) {
    one.freedoms = Plan();
    // A ride that must start right behind the barrel keeps half its worth, one that starts fully
    // out keeps it all.
    one.worth *= ShareOfRoom(one.freedoms) * Lerp(kWorthOfBarrelAtFirst, 1, one.freedoms.front());
  };
  // With no least worth to beat, even a poor ride is taken: there has to be one to fall back on,
  // and the result is used untested.
  const auto best = PlaceSearch::Best(candidates, -kInfinity, {lookForView, lookForRoom});
  ending = best->ending;
  freedoms = best->freedoms;
  return best->worth;
}

void CameraTrack::PlanLookout(const Victim& victim, const Cut& cut, float worthOfRide) {
  struct Candidate {
    Lookout lookout;
    float worth = 0;
  };
  const Vec3 middle = (victim.closeUp.front().center + victim.closeUp.back().center) / 2;
  const float metres = Length(offsets(1)) * cut.distance;
  // Turn 0 is thus the side the shot comes from, and a turn of 180 would be beyond the victim.
  // Both directions are flattened, so the lift counts from the horizontal even for a steep shot.
  const Quat towardsShooter = Quat::LookRotation(Flat(-route.Direction()));
  std::vector<float> lifts = {cut.lift};
  lifts.insert(lifts.end(), std::begin(kLookoutLifts), std::end(kLookoutLifts));
  std::vector<Candidate> candidates;
  for (const float turn : kLookoutTurns) {
    for (const float lift : lifts) {
      const Vec3 toCamera = towardsShooter * Quat::Euler(-lift, turn, 0) * Vec3::Forward * metres;
      // Only the size of the turn is compared, as left and right are equally welcome. For a wish
      // of 70 degrees and level, a turn of -100 costs 0.06 and a lift of 45 costs 0.27.
      const float cost = kCostOfSwing * std::abs(std::abs(turn) - cut.turn) + kCostOfLift * std::abs(lift - cut.lift);
      // The orbit takes the sign of the turn, so on either side the camera begins farther from the
      // shooter's side and comes back towards it.
      const Lookout place{.from = cut.at < 1 ? cut.at : kLeavesHiddenVictimFrom,
                          .middle = middle,
                          .toCamera = toCamera,
                          .orbit = cut.orbit * Sign(turn),
                          .farther = kFartherAtFirst};
      if (!Vantage::HasRoom(middle + toCamera, kInTheWay)) continue;
      const float sight = WorthOfFace(victim, middle + toCamera) * WorthOfFlight(toCamera);
      // Before a wayside is set the ride can still change sides, so a reversed flight costs
      // little. Afterwards the side is settled, and it costs five times as much.
      const float costOfTurn = KeepsDirection(toCamera) ? 0 : wayside ? kCostOfTurnAfterWayside : kCostOfTurn;
      const float costOfRunner = KeepsWayOfRunner(victim, place, 0) ? 0 : kCostOfTurnOfRunner;
      candidates.push_back({place, sight * (1 - cost - costOfTurn - costOfRunner)});
    }
  }

  // A film that asks for a cut gets it unless the ride is much better: against a ride worth 0.8 a
  // lookout needs only 0.48. Without that wish it has to beat the ride's full worth.
  const auto best =
      PlaceSearch::Best(candidates, cut.at < 1 ? worthOfRide * kWorthOfUnwantedRide : worthOfRide,
                        {[&](Candidate& one) { one.worth *= ShareOfClearView(victim, middle + one.lookout.toCamera); },
                         [&](Candidate& one) { one.worth *= 1 - kCostOfForeground * ShareOfForeground(one.lookout); },
                         [&](Candidate& one) {
                           if (!cut.showsFeet || !victim.person) return;
                           const Framing::Ball whole[] = {victim.closeUp.front(),
                                                          {victim.person->Object().Position() + Vec3::Up * kAnkles}};
                           one.worth *= 1 - kCostOfRail * Vantage::ShareCrossed(middle + one.lookout.toCamera, whole);
                         }});
  if (!best) return;
  lookout = best->lookout;
  // With a wayside the ride's side was already fitted to that place, and swapping it now would
  // undo this.
  if (!wayside) KeepDirection(lookout->toCamera);
  // Where there is no room to come from, or one would first see only his back, it stands still.
  const float leastWorthOfFace = std::min(WorthOfFace(victim, At(1)), kWorthOfProfile);
  const auto isFree = [&](float progress) {
    const Vec3 place = At(progress);
    return Vantage::HasRoom(place) && Vantage::IsFree(place, At(1)) && Vantage::IsDrawnFree(place, middle) &&
           WorthOfFace(victim, place) >= leastWorthOfFace;
  };
  // Asked of the way in only if the final place keeps it, since otherwise no smaller orbit could
  // help.
  const bool keepsRunner = KeepsWayOfRunner(victim, *lookout, 0);
  const auto canCome = [&] {
    return isFree(lookout->from) && isFree((lookout->from + 1) / 2) &&
           (!keepsRunner || KeepsWayOfRunner(victim, *lookout, lookout->orbit));
  };
  // Shrinks the orbit until the start and the middle of the way are free: 40 degrees become 28,
  // then 19.6, and after five tries about 6.7.
  for (int tries = 0; tries < kOrbitsTried && !canCome(); ++tries) lookout->orbit *= kNextOrbit;
  // First it gives up the orbit and only comes nearer, then that as well.
  if (!canCome()) lookout->orbit = 0;
  if (!canCome()) lookout->farther = 0;
}

// Of the town behind the muzzle. A wall there makes a dull first picture.
float CameraTrack::DepthAtFirst(float side) const {
  const Vec3 toCamera = route.Axes() * (offsets(0) * Vec3{side, 0, 0});
  constexpr float kAhead = 0.3f;  // it looks past the rifle, across the shot
  return Vantage::DepthBehind(route.At(0), Normalize(Flat(route.Direction() * kAhead - Normalize(toCamera))));
}

// The flight runs the same way through the picture as long as the camera stays on the same side of
// its line. So the sideways parts of the new place and of the early ride must agree in sign; zero
// passes.
bool CameraTrack::KeepsDirection(Vec3 toCamera) const {
  constexpr float kOutOfMuzzle = 0.1f;  // progress
  return Dot(route.Axes() * Vec3::Right, toCamera) * offsets(kOutOfMuzzle).x * ending.side >= 0;
}

// Or who runs to the left would run to the right after the cut.
bool CameraTrack::KeepsWayOfRunner(const Victim& victim, const Lookout& next, float orbit) {
  // Compares the picture just before the cut with the one after it. `orbit` is how much of the
  // lookout's orbit is still to come at that moment.
  constexpr float kRuns = 1.6f;     // metres a second
  constexpr float kAcross = 0.25f;  // less is towards the lens, or away from it
  if (!victim.person || victim.person->CurMoveSpeed() < kRuns) return true;
  const Vec3 way = Normalize(Flat(victim.person->Object().Forward()));
  const auto towardsRight = [&](Vec3 toCamera) { return Dot(Cross(Normalize(Flat(toCamera)), Vec3::Up), way); };
  const Ending planned = ending;
  // For such a lookout `KeepDirection` would move the ride to the other side, so the picture
  // before the cut is taken from there. The member is only lent to `Place` and is put back below.
  if (!wayside && !KeepsDirection(next.toCamera)) ending = {-ending.side, 0};
  const float before = towardsRight(Place(next.from, 1) - next.middle);
  ending = planned;
  const float after = towardsRight(Quat::Euler(0, orbit, 0) * next.toCamera);
  // Someone running within about 14 degrees of the line of sight in either picture hardly crosses
  // it, so nothing seems to turn round.
  return before * after >= 0 || std::min(std::abs(before), std::abs(after)) < kAcross;
}

void CameraTrack::KeepDirection(Vec3 toCamera) {
  if (KeepsDirection(toCamera)) return;
  const auto before = std::pair(ending, freedoms);
  // The swing was chosen for the old side and is dropped. The freedoms must be planned anew, as
  // the walls on this side are others.
  ending = {-ending.side, 0};
  freedoms = Plan();
  // If the old side had a share of 0.9, the new one needs 0.63, or both ending and freedoms go
  // back together.
  if (ShareOfRoom(freedoms) < kLeastRoomToKeep * ShareOfRoom(before.second)) std::tie(ending, freedoms) = before;
}

// Of a lamp, a flag, a crown or a corner that is near the bullet's way, the nearest.
CameraTrack::Passage CameraTrack::PassageByThing() const {
  constexpr float kFirst = 0.25f;
  constexpr float kLast = 0.6f;
  constexpr int kPlaces = 24;
  constexpr int kSides = 8;
  constexpr float kNearest = 0.8f;  // metres
  constexpr float kFarthest = 6;
  // Stays so if nothing is found, which leaves the bullet shown exactly half way.
  Passage best{kHalfWay, Vec3::Right};
  float least = kFarthest;
  // Looks in 8 directions square to the flight from each of 25 places. A hit has to be nearer than
  // the best so far; below 0.8 m it is passed over.
  for (int i = 0; i <= kPlaces; ++i) {
    const float progress = Lerp(kFirst, kLast, static_cast<float>(i) / kPlaces);
    for (int side = 0; side < kSides; ++side) {
      const float turn = 360.0f * static_cast<float>(side) / kSides;
      const Vec3 towardsThing = Quat::AngleAxis(turn, Vec3::Forward) * Vec3::Right;
      const float metres = District::SightAlong({route.At(progress), route.Axes() * towardsThing}, kFarthest);
      if (metres < kNearest || metres >= least) continue;
      least = metres;
      best = {progress, towardsThing};
    }
  }
  return best;
}

// Needs at least 12 metres of flight both before and after the place, or there is no wayside at
// all.
void CameraTrack::PlanWayside() {
  const float metres = route.MetresLeft(kHalfWay);
  if (std::min(metres, route.MetresLeft(0) - metres) < kShortestPass) return;
  const auto [progress, towardsThing] = PassageByThing();
  // The film's clock stays as it is; `OnRoute` shifts only where the bullet is shown, so that it
  // passes the thing while the camera waits.
  toThing = progress - kHalfWay;
  const Vec3 bullet = route.At(progress);
  const float farSide = towardsThing.x > 0 ? -1 : 1;
  // The first free place wins, on the side away from the thing so that the bullet flies between
  // the two. If none is free, `wayside` stays empty and `toThing` has no effect.
  for (const Vec3 beside : kBesideWay) {
    const Vec3 aside = beside * Vec3{farSide, 1, 1};
    const Vec3 place = bullet + route.Axes() * aside;
    if (!Vantage::HasRoom(place) || !Vantage::IsFree(bullet, place)) continue;
    wayside = place;
    return KeepDirection(place - bullet);
  }
}

// Whoever stands there, a trunk or a table's legs.
float CameraTrack::ShareOfForeground(const Lookout& lookout) {
  constexpr float kSlope = 0.38f;
  constexpr float kAspect = 1.78f;
  return Vantage::ShareOfForeground(lookout.middle + lookout.toCamera, lookout.middle, kSlope, kAspect);
}

float CameraTrack::WorthOfFace(const Victim& victim, Vec3 place) {
  if (!victim.person) return 1;
  const Vec3 toCamera = place - victim.closeUp.front().center;
  const float facing = Dot(Normalize(Flat(victim.person->Object().Forward())), Normalize(Flat(toCamera)));
  // Rises from 0.4 where he faces well away, at -0.5, to 1 at 0.6, which is still about 53 degrees
  // off the lens.
  return Lerp(kWorthOfNape, 1, SmoothStep(InverseLerp(-0.5f, 0.6f, facing)));
}

// From aside it is a bullet. End-on it is a tin, and one doesn't see where it strikes.
float CameraTrack::WorthOfFlight(Vec3 toCamera) const {
  constexpr float kWorthOfEnd = 0.7f;
  // The sine of the angle between view and flight: up to about 24 degrees the place is worth 0.7,
  // from about 58 degrees the full 1.
  const float aside = Length(Cross(Normalize(toCamera), route.Direction()));
  return Lerp(kWorthOfEnd, 1, SmoothStep(InverseLerp(0.4f, 0.85f, aside)));
}

float CameraTrack::ShareOfClearView(const Victim& victim, Vec3 place) {
  const float seen = Vantage::ShareSeen(place, victim.closeUp);
  // That is 0.04, less than any place that sees a little of him: even with the wound wholly behind
  // an arm, that keeps more than 0.08.
  if (seen == 0) return kWorthOfHidden * kWorthOfHidden;
  const float behindArms =
      victim.person ? Vantage::ShareBehindArms(place, *victim.person, victim.closeUp.back().center) : 0;
  return Lerp(kWorthOfHidden, 1, seen) * Lerp(1, kWorthOfWoundBehindArm, behindArms);
}

// The later in the flight, the more the picture matters.
float CameraTrack::ShareOfRoom(const Freedoms& plan) {
  float sum = 0;
  float most = 0;
  for (int step = 0; step <= kSteps; ++step) {
    // Weighted by progress: tucked in for the first half of the flight, a ride still has about
    // three quarters of its room, for the second half only a quarter.
    sum += plan[step] * ProgressAt(step);
    most += ProgressAt(step);
  }
  return sum / most;
}

// The wayside comes before the lookout and the lookout before the ride. `PlanLookout` also calls
// this to test its own choice, so `lookout` must be set by then.
Vec3 CameraTrack::At(float progress) const {
  if (IsPassedBy(progress)) return *wayside;
  if (!HasLeftBullet(progress)) return Place(progress, Freedom(progress));
  // Falls from 1 at the cut to 0 at the impact. The camera thus starts with the full orbit and 1.3
  // times the distance, and arrives exactly at `toCamera`.
  const float left = 1 - SmoothStep(InverseLerp(lookout->from, 1, progress));
  return lookout->middle + Quat::Euler(0, lookout->orbit * left, 0) * lookout->toCamera * (1 + lookout->farther * left);
}

float CameraTrack::Freedom(float progress) const {
  const float steps = Clamp01(progress) * kSteps;
  // Keeps the pair inside the table: progress 1 gives steps 79 and 80, with all the weight on the
  // last.
  const int step = std::min(static_cast<int>(steps), kSteps - 1);
  return Lerp(freedoms[step], freedoms[step + 1], steps - static_cast<float>(step));
}

// Blends from right behind the bullet, at freedom 0, to the wished place at 1. The wish is the
// authored offset, mirrored for side -1 and turned about the end of the route for the swing.
Vec3 CameraTrack::Place(float progress, float freedom) const {
  const Vec3 bullet = route.At(progress);
  const Vec3 goal = route.At(1);
  const float way = -Sign(offsets(1).x * ending.side);
  // Until progress 0.82 this is 0, so the swing leaves the earlier flight as authored.
  const float swung = way * ending.swing * SmoothStep(InverseLerp(kSwingFrom, 1, progress));
  const Vec3 beside = bullet + route.Axes() * (offsets(progress) * Vec3{ending.side, 1, 1});
  const Vec3 wish = goal + Quat::Euler(0, swung, 0) * (beside - goal);
  const Vec3 tucked = Lerp(kSlipstream, kSlipstreamAtImpact, InverseLerp(kFallBackFrom, 1, progress));
  return Lerp(bullet + route.Axes() * tucked, wish, freedom);
}

bool CameraTrack::IsClear(int step, float freedom) const {
  // The neighbours are taken at the same freedom, so this tests the way through the step as well
  // as the place. At either end of the table the missing neighbour is the place itself.
  const Vec3 place = Place(ProgressAt(step), freedom);
  const Vec3 before = Place(ProgressAt(std::max(step - 1, 0)), freedom);
  const Vec3 after = Place(ProgressAt(std::min(step + 1, kSteps)), freedom);
  using Vantage::IsFree;
  return IsFree(route.At(ProgressAt(step)), place) && IsFree(before, place) && IsFree(place, after) &&
         Vantage::HasRoom(place, kInTheWay);
}

CameraTrack::Freedoms CameraTrack::Plan() const {
  Freedoms plan;
  for (int step = 0; step <= kSteps; ++step) {
    // Tries 1, 0.8 and so on down to 0.2. Level 0 is taken untested, as there is nothing nearer to
    // the bullet to fall back to.
    int level = kFreedomsTried;
    while (level > 0 && !IsClear(step, static_cast<float>(level) / kFreedomsTried)) --level;
    plan[step] = static_cast<float>(level) / kFreedomsTried;
  }
  // Limits how fast the camera moves out again after an obstacle. Both passes only ever lower a
  // freedom.
  for (int step = 1; step <= kSteps; ++step) plan[step] = std::min(plan[step], plan[step - 1] + kFastestTuck);
  // The same backwards, which makes it tuck in ahead of a wall: before a step with 0 the freedoms
  // are 0.09, 0.18 and so on, so from fully out it starts 12 steps early.
  for (int step = kSteps - 1; step >= 0; --step) plan[step] = std::min(plan[step], plan[step + 1] + kFastestTuck);
  return plan;
}
