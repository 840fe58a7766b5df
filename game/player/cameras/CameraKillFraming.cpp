// What the kill camera keeps in its picture: at first the bullet, then head and wound, at last the whole body.
#include <algorithm>
#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/base/CatchUp.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcController.h"
#include "game/player/cameras/CameraKill.h"
#include "game/player/cameras/XRayEnding.h"
#include "game/player/weapons/HitInfo.h"

namespace {

constexpr float kHeadAboveItsBone = 0.13f;
constexpr float kHeadRadius = 0.18f;  // with a hat
constexpr float kWoundRadius = 0.16f;
constexpr float kOpenTrunk = 0.23f;  // the radius of what the X-ray shows
constexpr float kOpenHead = 0.14f;
constexpr float kTowardsHeart = 0.12f;  // of the way to his head: there is more to see than at his thighs
constexpr float kDiveSeconds = 0.4f;
constexpr float kLimbRadius = 0.12f;
constexpr float kHeapRadius = 0.5f;
constexpr float kReachOfHeap = 2.5f;
constexpr float kBulletRadius = 0.03f;
constexpr float kRoomForBullet = 0.8f;
constexpr float kRoomForBulletAtLast = 0.35f;
constexpr float kRippleRadius = 1.2f;
constexpr float kLyingLength = 1.7f;
constexpr float kLyingStep = 0.42f;

// Of the picture. The close-up leaves room for the jolt.
constexpr float kShareOfCloseUp = 0.74f;
constexpr float kShareOfOpenBody = 0.82f;
constexpr float kShareOfBody = 0.62f;
constexpr float kClosestScale = 0.82f;
constexpr float kWidestLens = 100;
constexpr float kLongestLens = 34;      // after the impact
constexpr float kAirAboveBody = 0.46f;  // of the picture's upper half
constexpr float kGazeSpeed = 16;        // how eagerly the camera follows the falling body, per second
constexpr float kGazeSpeedNear = 24;    // and its wound, which would soon leave so near a picture
constexpr float kWideningSpeed = 9;     // lest he leaves the picture
constexpr float kLensSpeed = 1.6f;      // and draws near him again
constexpr float kLensSpeedNear = 9;

float SlopeOf(Vec3 way) { return Degrees(std::atan2(way.y, Length(Flat(way)))); }

// The direction of `gaze`, but never so far above or below the bullet that this leaves the picture: of a steep shot,
// one that looks ahead would.
Vec3 KeepInPicture(Vec3 toBullet, Vec3 gaze) {
  constexpr float kFarthest = 12;  // degrees
  const float slope = SlopeOf(toBullet);
  const float kept = Radians(Clamp(SlopeOf(gaze), slope - kFarthest, slope + kFarthest));
  return Normalize(Flat(gaze)) * std::cos(kept) + Vec3::Up * std::sin(kept);
}

}  // namespace

// Head and wound.
std::vector<Framing::Ball> CameraKill::CloseUp() const {
  if (sunkAt) return {{*sunkAt, kRippleRadius}};
  const Ref<SceneObject>& point = stage == Stage::Aftermath && !IsFrozen() ? fleshWound : hitInfo->hitPoint;
  const Framing::Ball wound{Framing::AboveWater(point ? point->Position() : route->At(1)), kWoundRadius};
  if (!npcHited) return {wound};
  const Vec3 head = npcHited->animator->Bone(HumanBone::Head)->Position();
  const Vec3 up = Normalize(head - npcHited->animator->Bone(HumanBone::Neck)->Position());
  return {{Framing::AboveWater(head + up * kHeadAboveItsBone), kHeadRadius}, wound};
}

// As the X-ray opens him the lens draws near, and as it closes, one sees his face again.
void CameraKill::Dive(float seconds) {
  using enum XRayEnding::Step;
  const bool isOpen = xRay && xRay->CurStep() > Waiting && xRay->CurStep() < Closing;
  dive = MoveTowards(dive, isOpen ? 1.0f : 0.0f, seconds / kDiveSeconds);
  // In the dark he throws no shadow, and need not be drawn twice.
  if (isCloseUp) cameraFocus->SetEnabled(dive == 0);
}

// A skull fills the picture. Of a trunk one sees head and wound, and from near the bullet's way through it.
void CameraKill::LookInto(std::vector<Framing::Ball>& subject) const {
  static const Curve kPlunge{{0, 0.45f}, {0.25f, 1}, {0.6f, 1}, {0.95f, 0}};  // by seconds since the impact
  const float share = SmoothStep(dive);
  Framing::Ball& head = subject[0];
  Framing::Ball& wound = subject[std::min<std::size_t>(1, subject.size() - 1)];
  const bool isHead = KillMgr::GetHitArea(*hitInfo) == HitArea::Head;
  if (isHead) wound.center = Lerp(wound.center, head.center, share);
  wound.radius = Lerp(wound.radius, isHead ? kOpenHead : kOpenTrunk, share);
  const float nearness = isHead ? share : share * kPlunge.Evaluate(timerAfterHit);
  if (!isHead) wound.center = Lerp(wound.center, head.center, kTowardsHeart * nearness);
  head = {Lerp(head.center, wound.center, nearness), Lerp(head.radius, wound.radius, nearness)};
}

// From head to feet.
std::vector<Framing::Ball> CameraKill::WholeBody() const {
  std::vector<Framing::Ball> body = CloseUp();
  if (!npcHited || sunkAt) return body;
  using enum HumanBone;
  for (const HumanBone bone : {LeftHand, RightHand, Hips, LeftFoot, RightFoot}) {
    body.push_back({Framing::AboveWater(npcHited->animator->Bone(bone)->Position()), kLimbRadius});
  }
  return body;
}

// He falls with the shot, as far as there is room.
std::vector<Framing::Ball> CameraKill::BodyAsItWillLie() const {
  const Vec3 feet =
      Framing::AboveWater(npcHited ? npcHited->Object().Position() + Vec3::Up * kHeadRadius : route->At(1));
  std::vector<Framing::Ball> body;
  for (float metres = kLyingLength; metres > 0; metres -= kLyingStep) {
    const Vec3 part = feet + Normalize(Flat(route->Direction())) * metres;
    if (Framing::IsFree(feet, part)) body.push_back({part, kLimbRadius});
  }
  body.push_back({feet, kLimbRadius});
  return body;
}

// Where the camera backs away to while he falls: from all its way, no post may stand before him.
Vec3 CameraKill::PlaceToWatchFall() const {
  constexpr float kTurns[] = {25, -25, 50, -50, 75, -75};  // degrees round him
  constexpr float kPartsOfWay[] = {1, 0.5f};
  constexpr float kBackFromSeat = 0.3f;  // by the distance from which one has seen the impact
  if (IsDriving()) {
    const Vec3 place = killPoint + (killPoint - route->At(1)) * kBackFromSeat + Vec3::Up * kBackFromSeat / 2;
    if (Framing::HasRoom(place) && Framing::IsFree(killPoint, place)) return place;
  }
  const std::vector<Framing::Ball> lying = BodyAsItWillLie();
  const Vec3 wish = Framing::PlaceAbove(lying, pullDis, killPoint, Framing::Move::Glide).value_or(killPoint);
  const Vec3 feet = lying.back().center;
  const Framing::Ball standing[] = {CloseUp().front(), lying.back()};
  const Framing::Ball leaning[] = {{(standing[0].center + lying.front().center) / 2}, lying.back()};
  const auto crossed = [&](Vec3 place) {
    float most = 0;
    for (const float part : kPartsOfWay) {
      const Vec3 from = Lerp(killPoint, place, part);
      most = std::max({most, Framing::ShareCrossed(from, standing), Framing::ShareCrossed(from, leaning)});
    }
    return most;
  };

  Vec3 best = wish;
  float least = crossed(wish);
  for (const float turn : kTurns) {
    if (least == 0) break;
    const Vec3 place = feet + Quat::Euler(0, turn, 0) * (wish - feet);
    if (!Framing::HasRoom(place) || !Framing::IsFree(killPoint, place)) continue;
    if (const float share = crossed(place); share < least) {
      least = share;
      best = place;
    }
  }
  return best;
}

// How many times farther off the camera must end to hold the close-up with its usual lens.
float CameraKill::CloseUpScale(float authoredMetres) const {
  const std::vector<Framing::Ball> closeUp = CloseUp();
  const float height = Distance(closeUp.front().center, closeUp.back().center) + kHeadRadius + kWoundRadius;
  const float metres = height / kShareOfCloseUp / (2 * std::tan(Radians(usualFieldOfView / 2)));
  return std::max(metres / authoredMetres, kClosestScale);
}

void CameraKill::FilmFlight(float seconds) {
  const Vec3 place = track->At(cameraProcess);
  const Vec3 view{offsetXViewCurve.Evaluate(process) * track->Side(), offsetYViewCurve.Evaluate(process),
                  offsetZViewCurve.Evaluate(process)};
  Dive(seconds);
  std::vector<Framing::Ball> subject = CloseUp();
  LookInto(subject);
  // While it is awaited, there is room for it to come.
  const bool isAwaited = track->HasLeftBullet(process);
  const Vec3 goal = route->At(1);
  const float room = Lerp(kRoomForBullet, kRoomForBulletAtLast, dive);
  subject.push_back(
      {isAwaited ? MoveTowards(goal, bulletTrans->Position(), room) : bulletTrans->Position(), kBulletRadius});

  const float framed = isAwaited ? 1 : SmoothStep(InverseLerp(kFramingFrom, kFramedFrom, process));
  const Vec3 authored =
      KeepInPicture(bulletTrans->Position() - place, route->At(process) + route->Axes() * view - place);
  const Vec3 toMiddle = Framing::MiddleOf(subject, place) - place;
  viewPoint = place + Lerp(authored, Normalize(toMiddle), framed) * Length(toMiddle);
  Film(place, rotCamCurve.Evaluate(process), seconds);

  const float needed = Framing::FieldOfViewFor(subject, place, Quat::LookRotation(viewPoint - place), camera->Aspect(),
                                               Lerp(kShareOfCloseUp, kShareOfOpenBody, dive));
  SetLens(std::max(Lerp(usualFieldOfView, needed, framed), usualFieldOfView * (1 - SmoothStep(dive))));
}

// The subject grows from the close-up to the whole body as the camera pulls back, 0 to 1.
void CameraKill::FilmFall(Vec3 place, float pulledBack, float seconds) {
  Dive(seconds);
  std::vector<Framing::Ball> subject = WholeBody();
  LookInto(subject);
  const std::size_t closeUp = CloseUp().size();
  const Vec3 feet = subject.back().center;
  for (const Ref<NpcController>& other : heap) {
    const Vec3 hips = other ? other->animator->Bone(HumanBone::Hips)->Position() : Vec3::Zero;
    const bool isStillThere = other && !sunkAt && Distance(hips, feet) < kReachOfHeap;
    if (isStillThere) subject.push_back({hips, kHeapRadius * pulledBack});
  }
  for (Framing::Ball& limb : std::span(subject).subspan(closeUp)) {
    limb.center = Lerp(subject[closeUp - 1].center, limb.center, pulledBack * (1 - SmoothStep(dive)));
  }

  const float gazeSpeed = Lerp(kGazeSpeed, kGazeSpeedNear, dive);
  viewPoint = Lerp(viewPoint, Framing::MiddleOf(subject, place), CatchUpShare(gazeSpeed, seconds));
  const float share =
      Lerp(Lerp(kShareOfCloseUp, kShareOfOpenBody, dive), kShareOfBody, pulledBack * pulledBack * (1 - dive));
  const float needed =
      Framing::FieldOfViewFor(subject, place, Quat::LookRotation(viewPoint - place), camera->Aspect(), share);
  const float wanted = std::max(needed, LensForCompany() * (1 - SmoothStep(dive)));
  const float lensSpeed = wanted > FieldOfView() ? kWideningSpeed : Lerp(kLensSpeed, kLensSpeedNear, dive);
  SetLens(Lerp(FieldOfView(), wanted, CatchUpShare(lensSpeed, seconds)));

  // He ends below the middle, with the place where it happened above him. Of a swimmer too little would be left.
  const float raised = isSwimmer ? 0 : kAirAboveBody * pulledBack * FieldOfView() / 2;
  Film(place, rotCamCurve.Evaluate(process), seconds);
  Object().SetRotation(Object().Rotation() * Quat::Euler(-raised, 0, 0));
}

// Whoever stands about him keeps his head, if the usual lens would leave it to him.
float CameraKill::LensForCompany() const {
  constexpr float kShareOfPicture = 0.97f;
  float degrees = kLongestLens;
  for (const Ref<NpcController>& other : company) {
    const SceneObject* const head = other ? other->BoneNode(HumanBone::Head) : nullptr;
    if (!head || Object().ToLocal(head->Position()).z <= 0) continue;
    const Framing::Ball ball{head->Position() + Vec3::Up * kHeadAboveItsBone, kHeadRadius};
    const float needed = Framing::FieldOfViewFor({&ball, 1}, Object().Position(), Object().Rotation(), camera->Aspect(),
                                                 kShareOfPicture);
    if (needed <= usualFieldOfView) degrees = std::max(degrees, needed);
  }
  return degrees;
}

void CameraKill::Film(Vec3 place, float roll, float seconds) {
  joltAge += seconds;
  const Vec3 jolted = jolt && joltAge < joltSeconds ? jolt->OffsetAt(joltAge / joltSeconds) : Vec3::Zero;
  const float magnified = usualFieldOfView / std::max(FieldOfView(), 1.0f);
  const Vec3 rolled{0, 0, roll * track->Side()};
  Object().SetPose(place,
                   Quat::LookRotation(viewPoint - place) * Quat::Euler(jolted / std::max(magnified, 1.0f) + rolled));
}

void CameraKill::SetLens(float degrees) {
  SetFieldOfView(std::min(degrees, kWidestLens));
  cameraFocus->fieldOfView = cameraAssist->fieldOfView = FieldOfView();
}
