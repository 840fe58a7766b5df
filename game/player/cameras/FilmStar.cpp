/*
 * Looks for the place from which a camera sees its star best. OffsetWithFreeSight sends rays from
 * the star to several sides and heights, shortens each view before a wall and gives it a first
 * worth. PlaceSearch::Best then gets these views together with a row of judges, which multiply
 * that worth by what they find: backdrop, smoke, how much of the star shows, foreground, posts.
 * The sight tests all start from the star's place, ownRoom and state, and change none of them.
 */
#include "game/player/cameras/FilmStar.h"

#include <algorithm>
#include <iterator>
#include <vector>

#include "game/combat/MissionCtrl.h"
#include "game/npc/props/PropBomb.h"
#include "game/player/cameras/PlaceSearch.h"

namespace {

constexpr float kWallClearance = 0.5f;
constexpr float kHalfWidthOfBody = 0.6f;  // metres that belong to his body
constexpr float kHalfVehicle = 4;
constexpr float kNearestView = 1.5f;  // nearer, it would stand with him under the load that has crushed him
constexpr int kSidesTried = 8;
constexpr float kDeepBackdrop = 20;
constexpr float kWorthOfSeeingFace = 0.35f;
constexpr float kWorthOfNoPost = 0.35f;
constexpr float kWorthBehindSmoke = 0.15f;
struct Lift {
  float degrees = 0;
  float worth = 1;
};
constexpr Lift kLifts[] = {{0, 1}, {15, 0.75f}, {35, 0.4f}};

}  // namespace

bool FilmStar::IsInSight(Vec3 eye, Vec3 point) const {
  const Vec3 way = Normalize(point - eye);
  const float length = Distance(eye, point);
  // The ray ends short of the star, so that neither its own bulk nor the wall it leans on hides
  // it.
  const float farthest = length - std::max(ownRoom, kWallClearance);
  const bool isDead = state == State::Falls || state == State::Dead;
  return !Vantage::Obstacle(eye, way, farthest, kWalls) &&
         !Vantage::Obstacle(eye, way, isDead ? length : farthest, kPeople) && Vantage::IsDrawnFree(eye, point);
}

Vec3 FilmStar::OnGroundBelow(Vec3 watched) {
  constexpr float kShortFall = 1.2f;
  constexpr float kToHips = 0.8f;
  constexpr float kLying = 0.25f;
  const auto ground = Vantage::Obstacle(watched, -Vec3::Up, kShortFall + kToHips, LayerMask::Of({Layer_Scene}));
  // With ground 1 metre below, the point sinks by 0.75 and ends 0.25 above it. Without any ground
  // in reach the value is 0, and the point stays where it is.
  return watched - Vec3::Up * std::max(ground.value_or(0) - kLying, 0.0f);
}

float FilmStar::ShareInSight(Vec3 eye) const {
  const Vec3 aside = Normalize(Cross(Vec3::Up, place - eye)) * kHalfWidthOfBody;
  const Vec3 middle = state == State::Falls ? OnGroundBelow(place) : place;
  // Four points, so the result goes in quarters. For one who is about to fall, three of them lie
  // on the ground where he will be, and one where he still is.
  const Vec3 points[] = {place, middle + aside, middle - aside,
                         state == State::Falls ? middle : place + Vec3::Up * kHalfWidthOfBody};
  const auto seen = std::ranges::count_if(points, [&](Vec3 point) { return IsInSight(eye, point); });
  return static_cast<float>(seen) / static_cast<float>(std::size(points));
}

bool FilmStar::IsCrossed(Vec3 eye) const {
  constexpr float kStep = 2;  // metres: a post is found in so many
  const Vec3 way = Normalize(place - eye);
  const Vec3 aside = Normalize(Cross(Vec3::Up, way));
  const float reach = std::max(1.5f * ownRoom, 2 * kHalfWidthOfBody);
  const auto beside = [&](float metres) {  // round the star, which isn't in its own way
    // The line bends towards the eye like a tent: with 4 metres of own room it stands 4 metres
    // before the star in the middle, 2 metres before it at 2 metres aside, and never nearer than
    // 0.6.
    return Framing::Ball{place + aside * metres - way * std::max(ownRoom - std::abs(metres), kHalfWidthOfBody)};
  };
  for (float left = -reach; left < reach; left += kStep) {
    const Framing::Ball part[] = {beside(left), beside(std::min(left + kStep, reach))};
    if (Vantage::ShareCrossed(eye, part) > 0) return true;
  }
  return false;
}

bool FilmStar::IsBehindSmoke(Vec3 eye) const {
  constexpr float kHalfWidth = 5.5f;
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return false;
  const Vec3 way = Flat(place - eye);
  return std::ranges::any_of(mission->Object().FindAllBelow<PropBomb>(), [&](const PropBomb* drum) {
    const Vec3 toDrum = Flat(drum->Object().Position() - eye);
    // How far along the way the drum lies, kept between eye and star, so that one behind either
    // doesn't count as between them. The 1 keeps the division sound when the eye is right above
    // the star.
    const float share = Clamp01(Dot(toDrum, way) / std::max(Dot(way, way), 1.0f));
    // A drum close to the star is passed over: its smoke would be about him from whichever side
    // one looks.
    return drum->IsTrigger() && Distance(way * share, toDrum) < kHalfWidth &&
           Length(Flat(place - drum->Object().Position())) > kHalfWidth;
  });
}

Vec3 FilmStar::OffsetWithFreeSight(Vec3 wish) const {
  const float length = Length(wish);
  const Vec3 angles = Quat::LookRotation(wish).EulerAngles();
  std::vector<PlaceSearch::Candidate> views;  // from the star
  const auto consider = [&](const Lift& lift, int side) {
    // Sides 3, 4 and 5 of 8, that is 135 to 225 degrees from the wish.
    const bool isBack = std::abs(side - kSidesTried / 2) < kSidesTried / 4;
    // It would run over the camera.
    if (state == State::DrivesOff && isBack) return;
    const Vec3 direction = Quat::Euler(DeltaAngle(0, angles.x) - lift.degrees,
                                       angles.y + 360.0f * static_cast<float>(side) / kSidesTried, 0) *
                           Vec3::Forward;
    // Looks a little past the wished place, so that a wall just behind the camera counts too. For
    // a wish of 6 metres with 1 of own room, a wall 3 metres along the ray leaves 3 + 1 - 0.5 =
    // 3.5.
    const float beyond = length + kWallClearance - ownRoom;
    const auto wall = Vantage::Obstacle(place + direction * ownRoom, direction, beyond, kWalls);
    const float room = wall ? *wall + ownRoom - kWallClearance : length;
    if (room <= ownRoom + kNearestView) return;
    const float worthOfSide = side == 0 ? 1 : isBack ? worthOfBack : kWorthOfOtherSide;
    const float worthOfFace = 1 + kWorthOfSeeingFace * Dot(gaze, direction);
    views.push_back({direction * room, lift.worth * worthOfSide * worthOfFace * room / length});
  };
  for (const Lift& lift : kLifts) {
    for (int side = 0; side < kSidesTried; ++side) consider(lift, side);
  }

  using View = PlaceSearch::Candidate;
  // As the judges multiply, a view from which nothing of the star shows has a worth of 0, and no
  // other merit can make up for it.
  const auto best = PlaceSearch::Best(
      views, 0,
      {[&](View& view) {
         const Vec3 away = -Normalize(Flat(view.place));
         const auto backdrop = Vantage::Obstacle(place + away * ownRoom, away, kDeepBackdrop, kWalls);
         // A wall 5 metres behind the star, with worthOfBackdrop at 0.4, leaves 1 - 0.4 * 0.75 =
         // 0.7. No wall within 20 metres costs nothing.
         view.worth *= 1 - worthOfBackdrop * (1 - backdrop.value_or(kDeepBackdrop) / kDeepBackdrop);
       },
       [&](View& view) {
         if (IsBehindSmoke(place + view.place)) view.worth *= kWorthBehindSmoke;
       },
       [&](View& view) { view.worth *= ShareInSight(place + view.place); },
       [&](View& view) {
         constexpr float kSlope = 0.4f;
         constexpr float kAspect = 1.78f;
         constexpr float kWorthOfOpenView = 0.6f;
         const float nearer = Vantage::ShareOfForeground(place + view.place, OnGroundBelow(place), kSlope, kAspect);
         view.worth *= 1 - kWorthOfOpenView * std::min(nearer, 1.0f);
       },
       [&](View& view) {
         // Of the dead one must rather see the face, and the place.
         const bool isUpright = state == State::Lives || ownRoom >= kHalfVehicle;
         if (isUpright && IsCrossed(place + view.place)) {
           view.worth *= 1 - kWorthOfNoPost;
         }
       },
       [&](View& view) {
         constexpr float kToCrown = 1;  // metres
         constexpr float kWorthOfClearHead = 0.15f;
         const bool isSomebody = state == State::Lives && gaze != Vec3::Zero;
         if (isSomebody && Vantage::HasPostAbove(place + view.place, place + Vec3::Up * kToCrown)) {
           view.worth *= 1 - kWorthOfClearHead;
         }
       }});
  // Zero would be the star's own place, so it has to be checked before it is used as an offset.
  return best ? best->place : Vec3::Zero;
}
