#include "game/player/cameras/KillFlight.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <utility>

#include "engine/district/District.h"
#include "engine/input/InputState.h"
#include "engine/physics/PhysicsWorld.h"
#include "game/core/Layers.h"
#include "game/player/cameras/KillFilm.h"
#include "game/player/cameras/KillLens.h"
#include "game/player/cameras/KillVictim.h"
#include "game/player/cameras/Vantage.h"
#include "game/player/cameras/XRayEnding.h"

namespace {

// The progress in which the picture turns from the bullet to the victim.
constexpr float kFramingFrom = 0.6f;
constexpr float kFramedFrom = 0.78f;

float SlopeOf(Vec3 way) { return Degrees(std::atan2(way.y, Length(Flat(way)))); }

// The direction of `gaze`, but never so far above or below the bullet that this leaves the picture: of a steep shot,
// one that looks ahead would.
Vec3 KeepInPicture(Vec3 toBullet, Vec3 gaze) {
  constexpr float kFarthest = 9;  // degrees
  const float slope = SlopeOf(toBullet);
  const float kept = Radians(Clamp(SlopeOf(gaze), slope - kFarthest, slope + kFarthest));
  return Normalize(Flat(gaze)) * std::cos(kept) + Vec3::Up * std::sin(kept);
}

}  // namespace

KillFlight::KillFlight(const KillFilm& film, KillVictim& victim, KillLens& lens, SceneObject& bullet, const Aim& aim)
    : film(film),
      victim(victim),
      lens(lens),
      bullet(bullet),
      route({.muzzle = aim.muzzle,
             .eye = aim.eye,
             .hit = victim.fleshWound ? victim.fleshWound->Position() : victim.goal,
             .goal = victim.goal}) {
  constexpr float kFarthestWall = 100;
  constexpr float kBesideHim = 1.1f;  // by the distance of a ride's ending
  constexpr float kStepsAway = 2.2f;
  const float asWished = film.cutMetres / Length(OffsetsOfCamera()(1));
  track.emplace(route, OffsetsOfCamera(), CameraTrack::Victim{victim.CloseUp(), victim.person.Get()},
                CameraTrack::Cut{.at = film.cutAt,
                                 .turn = film.cutTurn,
                                 .orbit = film.cutOrbit,
                                 .lift = film.cutLift,
                                 .showsFeet = film.isWitness,
                                 .distance = film.cutMetres > 0 ? asWished
                                             : film.isWitness   ? kStepsAway
                                                                : kBesideHim,
                                 .waysideFrom = film.waysideFrom,
                                 .waysideUntil = film.waysideUntil});
  lens.side = track->Side();
  constexpr float kUsualRifle = 0.94f;
  rifle = std::max(Dot(aim.muzzle - aim.eye, route.Direction()) / kUsualRifle, 1.0f);
  ChooseOpening();
  const auto wall = Physics().RayNearest({victim.goal, route.Direction()}, kFarthestWall, LayerMask::Of({Layer_Scene}));
  room = wall ? wall->distance : kFarthestWall;
  bullet.SetRotation(route.Axes());
  bullet.SetActive(true);
}

// As authored, but for two things. Most shots go down. From behind such a bullet one would see nothing but the street:
// the camera stays level with it, and then sinks towards the height of the victim, who stands before the town and not
// before the pavement. And at the end it is as far from him as the close-up needs.
CameraTrack::Offsets KillFlight::OffsetsOfCamera() const {
  constexpr float kLevelUntil = 0.5f;   // progress
  constexpr float kSinking = 0.4f;      // of the bullet's height above its goal
  constexpr float kFallingBack = 1.8f;  // by that, to keep both in the picture
  constexpr float kStandingAside = 0.8f;
  constexpr float kFarthestLevel = -0.35f;  // metres: over the shooter's shoulder, it would sink below his arms
  return [this, scale = CloseUpScale()](float at) {
    const Vec3 offset = film.OffsetOfCamera(at);
    const float slope = route.Direction().y;
    const float nearness = SmoothStep(InverseLerp(kLevelUntil, kFramedFrom, at));
    const float sunk = std::max(-slope, 0.0f) * kSinking * route.MetresLeft(at) * nearness;
    const Vec3 levelled = offset - Vec3::Up * (Clamp(offset.z, kFarthestLevel, 0) * slope * (1 - nearness)) -
                          Vec3{-Sign(offset.x) * kStandingAside, 1, kFallingBack} * sunk;
    return levelled * Lerp(1, scale, SmoothStep(InverseLerp(kFramedFrom, 1, at)));
  };
}

// Where a wall or a parapet is in the way, or the rifle would be before nothing else, another one.
void KillFlight::ChooseOpening() {
  constexpr float kNearestWall = 7;  // metres
  const Vec3 muzzle = route.At(0);
  const auto hasRoom = [&](const KillOpening& one) {
    const Vec3 from = BesideMuzzle(one.from);
    const Vec3 to = BesideMuzzle(one.to);
    const Ray view{to, Normalize(muzzle - to)};
    return Vantage::HasRoom(from) && Vantage::HasRoom(to) && Vantage::IsFree(from, to) &&
           Vantage::IsFree(from, muzzle) && !Vantage::Obstacle(view.origin, view.direction, kNearestWall) &&
           District::SightAlong(view, kNearestWall) >= kNearestWall;
  };
  const auto best = std::ranges::find_if(film.openings, hasRoom);
  if (!film.openings.empty()) opening = best != film.openings.end() ? &*best : &film.openings.front();
}

Vec3 KillFlight::BesideMuzzle(Vec3 offset) const {
  constexpr float kRideFrom = 0.15f;  // progress
  const float side = Sign(film.OffsetOfCamera(kRideFrom).x) * track->Side();
  return route.At(0) + route.Axes() * (offset * Vec3{side, 1, offset.z < 0 ? rifle : 1});
}

float KillFlight::ShareOfRide() const {
  constexpr float kFrom = 0.08f;  // progress
  constexpr float kCut = 0.15f;
  constexpr float kUntil = 0.22f;
  if (!opening) return 1;
  return opening->endsWithCut ? (progress < kCut ? 0.0f : 1.0f) : SmoothStep(InverseLerp(kFrom, kUntil, progress));
}

// How many times farther off the camera must end to hold the close-up with its usual lens.
float KillFlight::CloseUpScale() const {
  constexpr float kClosest = 0.82f;
  const KillVictim::Body closeUp = victim.CloseUp();
  const float height =
      Distance(closeUp.front().center, closeUp.back().center) + closeUp.front().radius + closeUp.back().radius;
  const float metres = height / victim.ShareOfCloseUp() / (2 * std::tan(Radians(lens.usualFieldOfView / 2)));
  return std::max(metres / Length(film.OffsetOfCamera(1)), kClosest);
}

void KillFlight::Fly(float passed) {
  constexpr float kBarrelProgress = 0.1f;
  constexpr float kOnItsWayFrom = 0.15f;
  constexpr float kSpinFramesPerSecond = 60;
  constexpr float kSeenFrom = 0.84f;
  seconds += passed * Pace(passed);
  const float before = std::exchange(progress, std::min(film.timeScaleCurve.Evaluate(seconds), 1.0f));

  if (before < kSeenFrom && progress >= kSeenFrom) victim.SeeComing(bullet);
  const Vec3 inBarrel = film.offsetBullet * Clamp01(-progress / kBarrelProgress);
  const Vec3 kicked = kick * (1 - SmoothStep(InverseLerp(0, kOnItsWayFrom, progress)));
  bullet.SetPosition(route.At(track->OnRoute(progress)) + route.Axes() * inBarrel + kicked);
  if (SceneObject* const model = bullet.Child(0); model && progress > 0) {
    model->Turn(Quat::AngleAxis(film.bulletRotSpeed * kSpinFramesPerSecond * (progress - before), -Vec3::Forward));
  }
  const bool isBeyond = track->HasLeftBullet(progress) || route.MetresLeft(progress) >= film.hoverDis;
  if (isBeyond) cameraProgress = progress;
  Film(passed);
  GrowBullet();
}

// Who is filmed from the front and struck from behind hides the last of its way. No time is spent on that.
bool KillFlight::IsBehindVictim() const {
  const Vec3 way = bullet.Position() - lens.Position();
  return track->HasLeftBullet(progress) && !victim.xRay &&
         Vantage::Obstacle(lens.Position(), Normalize(way), Length(way), LayerMask::Of({Layer_Display}));
}

// A thumb that swipes may still be aiming.
bool KillFlight::IsTapped(float passed) {
  constexpr float kStill = 4;  // pixels a frame
  constexpr float kLongest = 0.3f;
  bool isTap = false;
  secondsTouched += passed;
  for (const Touch& touch : Input().Touches()) {
    if (touch.phase == TouchPhase::Began) {
      stillFinger = touch.id;
      secondsTouched = 0;
    } else if (touch.id == stillFinger && Length(touch.delta) > kStill) {
      stillFinger = kNoFinger;
    } else if (touch.id == stillFinger && touch.IsOver()) {
      isTap = secondsTouched < kLongest;
    }
  }
  return isTap;
}

// Before an X-ray ending the bullet all but stops, until the flesh has opened. Whoever taps wants to see it strike.
float KillFlight::Pace(float passed) {
  constexpr float kHurry = 6;
  constexpr float kEarliestTap = 0.4f;  // seconds: the one before it has fired
  secondsShown += passed;
  if (IsTapped(passed) && secondsShown > kEarliestTap) isHurried = true;
  if (victim.xRay && victim.xRay->CurStep() != XRayEnding::Step::Waiting) {
    const bool isOpening = victim.xRay->CurStep() == XRayEnding::Step::Opening;
    return isOpening ? film.bulletSpeed_ThresholdON_During : film.bulletSpeed_ThresholdON_Later;
  }
  if (isHurried || IsBehindVictim()) return kHurry;
  if (!victim.person) return ArrivalPace(passed);  // of a thing there is nothing else to see
  if (film.isWitness && track->HasLeftBullet(progress)) return ArrivalPace(passed);
  if (track->IsPassedBy(progress)) return PassingPace(passed);
  // Where there is no place to wait for it half way, one rides along instead.
  constexpr float kRide = 0.16f;
  return progress >= film.waysideFrom && progress < film.waysideUntil ? kRide : 1;
}

// The nearer the bullet is to the waiting lens, the slower, at whatever range: it shoots up, and all but hangs there.
float KillFlight::PassingPace(float passed) const {
  constexpr float kSlowest = 1.2f;    // metres a second
  constexpr float kFasterBefore = 7;  // for each metre from the lens
  constexpr float kFasterAfter = 16;
  constexpr float kGone = 2;  // metres behind it
  const float ahead = Dot(bullet.Position() - track->At(progress), route.Direction());
  // Beyond its last moment there the film jumps, and no pace would do.
  const bool isLast = film.timeScaleCurve.Evaluate(seconds + passed) >= film.waysideUntil;
  return isLast || ahead > kGone ? 1
                                 : PaceFor(kSlowest + std::max(-kFasterBefore * ahead, kFasterAfter * ahead), passed);
}

// A bystander would see nothing of it, at whatever range: it slows down on its last metres.
float KillFlight::ArrivalPace(float passed) const {
  constexpr float kSlowest = 2;       // metres a second
  constexpr float kFasterBefore = 5;  // for each metre from him
  return PaceFor(kSlowest + kFasterBefore * route.MetresLeft(progress), passed);
}

float KillFlight::PaceFor(float fastest, float passed) const {
  const float allowed = fastest * passed;
  const float step = route.MetresLeft(progress) - route.MetresLeft(film.timeScaleCurve.Evaluate(seconds + passed));
  return step > allowed ? allowed / step : 1;
}

void KillFlight::Film(float passed) {
  constexpr float kBulletRadius = 0.03f;
  constexpr float kRoomForBullet = 0.8f;
  constexpr float kRoomForBulletAtLast = 0.35f;
  constexpr float kRoomBeforeWitness = 2.6f;
  constexpr float kZoomsFrom = 0.2f;  // progress
  constexpr float kComesNearFrom = 0.88f;
  constexpr float kSecondsOfOpening = 0.55f;
  constexpr float kFollowedFrom = 0.1f;  // progress
  const Vec3 place = track->At(cameraProgress);
  victim.FollowXRay(passed);
  const float dive = victim.Dive();
  KillVictim::Body subject = victim.Opened(film.isWitness ? victim.Whole() : victim.CloseUp(), 0);
  // At last a bystander has eyes only for whom it strikes.
  const std::size_t closeUp = victim.CloseUp().size();
  const float nearness = SmoothStep(InverseLerp(kComesNearFrom, 1, progress));
  for (Framing::Ball& limb : std::span(subject).subspan(closeUp)) {
    limb.center = Lerp(limb.center, subject[closeUp - 1].center, nearness);
  }
  // While it is awaited, there is room for it to come.
  const bool isAwaited = track->HasLeftBullet(progress);
  const float roomToCome = Lerp(film.isWitness ? kRoomBeforeWitness : kRoomForBullet, kRoomForBulletAtLast, dive);
  subject.push_back(
      {isAwaited ? MoveTowards(victim.goal, bullet.Position(), roomToCome) : bullet.Position(), kBulletRadius});

  const float framed = isAwaited         ? 1
                       : HasFlownAhead() ? SmoothStep(InverseLerp(kZoomsFrom, kFramingFrom, progress))
                                         : SmoothStep(InverseLerp(kFramingFrom, kFramedFrom, progress));
  const Vec3 ahead = film.OffsetOfView(progress) * Vec3{track->Side(), 1, 1};
  const Vec3 authored =
      KeepInPicture(bullet.Position() - place, route.At(track->OnRoute(progress)) + route.Axes() * ahead - place);
  const Vec3 toMiddle = Framing::MiddleOf(subject, place) - place;
  const Vec3 viewPoint = place + Lerp(authored, Normalize(toMiddle), framed) * Length(toMiddle);
  const float needed = Framing::FieldOfViewFor(subject, place, Quat::LookRotation(viewPoint - place), lens.Aspect(),
                                               victim.ShareOfCloseUp());
  // Only whoever looks after the bullet or from afar needs a longer lens than the usual one, or looks into an open
  // body or a car.
  const bool isLongLens = HasFlownAhead() || (isAwaited && (film.cutMetres > 0 || film.isWitness)) || victim.behindPane;
  const float shortest = isLongLens ? 0 : lens.usualFieldOfView * (1 - SmoothStep(dive));
  const float usual = std::max(Lerp(lens.usualFieldOfView, needed, framed), shortest);
  const float riding = ShareOfRide();
  if (riding == 1) {
    lens.LookAt(place, viewPoint, film.rotCamCurve.Evaluate(progress), passed);
    lens.SetFieldOfView(usual);
    return;
  }
  const float left = 1 - Clamp01(seconds / kSecondsOfOpening);
  const float gone = 1 - left * left;  // fastest while it fires
  const Vec3 atRifle = BesideMuzzle(Lerp(opening->from, opening->to, gone));
  const Vec3 look = Lerp(BesideMuzzle(Lerp(opening->lookFrom, opening->lookTo, gone)), bullet.Position(),
                         SmoothStep(InverseLerp(0, kFollowedFrom, progress)));
  const Vec3 between = Lerp(atRifle, place, riding);
  // In between, the bullet stays in the picture.
  const auto besideBullet = [this](Vec3 from, Vec3 point) {
    return Normalize(point - from) - Normalize(bullet.Position() - from);
  };
  const Vec3 way = Normalize(bullet.Position() - between) +
                   Lerp(besideBullet(atRifle, look), besideBullet(place, viewPoint), riding);
  lens.LookAt(between, between + Normalize(way) * Length(toMiddle),
              Lerp(opening->roll * left, film.rotCamCurve.Evaluate(progress), riding), passed);
  lens.SetFieldOfView(Lerp(opening->fieldOfView, usual, riding));
}

// The farther off the camera, the larger the bullet has to be.
void KillFlight::GrowBullet() const {
  constexpr float kLength = 0.064f;
  // Of the picture's height: alone in the air, and beside a whole person.
  constexpr float kShareInFlight = 0.58f;
  constexpr float kLeastShare = 0.2f;
  constexpr float kShareFromBehind = 0.12f;  // for who looks after it
  constexpr float kLeastFrom = 0.93f;        // progress
  constexpr float kMostForeshortened = 0.45f;
  constexpr float kMostGrowth = 3.4f;
  constexpr float kGrowthInDepth = 1.5f;  // for each metre from its goal, where nothing tells its size
  SceneObject* const model = bullet.Child(0);
  if (!model) return;
  const float height = lens.HeightAt(Distance(lens.Position(), bullet.Position()));
  const float share = HasFlownAhead()
                          ? kShareFromBehind
                          : Lerp(kShareInFlight, kLeastShare, InverseLerp(kFramingFrom, kLeastFrom, progress));
  const float most = kMostGrowth + kGrowthInDepth * route.MetresLeft(progress);
  // Whoever awaits it beside the victim sees it come nearly end-on.
  const float aside = Length(Cross(Normalize(bullet.Position() - lens.Position()), route.Direction()));
  const float seen = track->HasLeftBullet(progress) ? std::max(aside, kMostForeshortened) : 1;
  const float growth = Clamp(share * height / (kLength * seen), 1.0f, most);
  model->SetLocalScale(Vec3::One * Lerp(1, growth, ShareOfRide()));  // it is no wider than the barrel
}

bool KillFlight::FlyOn(float passed, bool isSlowMotion) {
  constexpr float kThicknessOfBody = 0.2f;
  constexpr float kFasterUnseen = 4;  // or it would stick in him
  secondsSinceHit += passed;
  const float way = film.bulletSpeedAfterHit.Evaluate(secondsSinceHit) * passed * (victim.xRay ? 1 : kFasterUnseen);
  const float before = std::exchange(flownOn, flownOn + way);
  const bool isSeen = isSlowMotion && flownOn < room && secondsSinceHit <= film.bulletDurationAfterHit;
  bullet.SetActive(isSeen);
  if (isSeen) bullet.Move(Vec3::Forward * way);
  return before < kThicknessOfBody && flownOn >= kThicknessOfBody;
}
