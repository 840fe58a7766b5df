#include "game/player/cameras/CameraDeath.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/CatchUp.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameMode.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/core/notifications/PlayInterrupted.h"
#include "game/npc/Corpse.h"
#include "game/npc/Face.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcWounds.h"
#include "game/npc/props/PropBase.h"
#include "game/npc/props/PropBomb.h"
#include "game/npc/props/PropLoad.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraKill.h"
#include "game/player/cameras/PaleWorld.h"
#include "game/player/cameras/PlaceSearch.h"
#include "game/player/cameras/SceneryShapes.h"
#include "game/player/cameras/SoakClothes.h"

namespace {

constexpr float kWatchedHeight = 0.8f;  // above the target's feet
constexpr float kAboveHips = 0.25f;     // also when he lies
constexpr float kAboveThing = 0.5f;     // clear of what it stands on
constexpr float kWallClearance = 0.5f;
constexpr float kRoomOfVessel = 2.5f;  // a pot, a crate or a cab round the target
constexpr float kHalfVehicle = 4;
constexpr float kLoadsInPicture = 1.1f;  // so many times its length away
constexpr float kNearestToLoad = 0.6f;   // of the usual distance
constexpr float kHalfBody = 0.6f;
constexpr float kNearestView = 1.5f;  // nearer, it would stand with him under the load that has crushed him
constexpr float kLowHips = 0.75f;     // with `kAboveHips`
constexpr float kLookInterval = 0.5f;
constexpr float kStillWay = 0.15f;    // metres in that time
constexpr float kLeastAtRest = 0.7f;  // of him, in the picture that stays
constexpr float kWorthOfSeeingFace = 0.35f;
constexpr float kLensAtRest = 28;  // degrees, for the dead who lies still
constexpr float kLensOnHat = 15;
constexpr float kLensSpeedAtRest = 1;  // per second
constexpr float kHighestDrop = 60;
constexpr float kLongestWayAlone = 3;  // metres on the ground before the camera comes along
constexpr float kShortFall = 1.2f;
constexpr float kDeepFall = 3;
constexpr int kSidesTried = 8;
constexpr Vec3 kFromWreck{0, 2.6f, -11};  // on the side of the sniper, who has a free sight of it
constexpr float kShareForPerson = 0.65f;
constexpr float kShareForLoss = 0.72f;
constexpr Vec3 kFromSitter{0, 1, -4.2f};       // he is seen from the front: it was his face that had to be proved
constexpr Vec3 kFromThing{1.3f, 1.5f, -1.9f};  // by its size
constexpr float kSmallThing = 0.6f;            // metres
constexpr Vec3 kFromEscapingVehicle{-4.2f, 2.2f, -6.5f};
constexpr float kLengthOfVan = 6.5f;
constexpr Vec3 kFromSaved{-1.9f, 0.75f, -2.7f};
constexpr float kChaseSpeed = 2.5f;  // how eagerly it follows, per second
constexpr float kTurnSpeed = 8;

// A picture has its subject below the middle and a horizon above him, with some depth between the two.
constexpr float kHeadroom = 0.18f;  // for each metre beyond the nearest from which all of him fits
constexpr float kWholeFigure = 3;
constexpr float kToFace = 0.28f;          // metres up, from so near that his legs are out of the picture
constexpr float kRoomForCaption = 0.11f;  // below, for each metre
constexpr float kDeepBackdrop = 20;
constexpr float kWorthOfBackdrop = 0.4f;
constexpr float kWorthOfOtherSide = 0.9f;
constexpr float kWorthOfItsBack = 0.2f;  // where the face matters: rather half hidden by a rail
constexpr float kWorthOfNoPost = 0.35f;
struct Lift {
  float degrees = 0;
  float worth = 1;
};
constexpr Lift kLifts[] = {{0, 1}, {15, 0.75f}, {35, 0.4f}};
constexpr float kSwing = 3;  // degrees a second round him
constexpr float kSwingSeconds = 4;

using State = CameraDeath::State;

constexpr LayerMask kWalls = LayerMask::Of({Layer_Scene, Layer_Vehicle, Layer_Collider});
constexpr LayerMask kPeople = LayerMask::Of({Layer_Npc});

// A thing of the level's that is nearer to the target than `ownRoom` doesn't hide it; somebody who stands beside the
// dead does, but then so would one who lives hide himself.
bool IsInSight(Vec3 eye, Vec3 point, float ownRoom, bool isDead) {
  const Vec3 way = Normalize(point - eye);
  const float length = Distance(eye, point);
  const float farthest = length - std::max(ownRoom, kWallClearance);
  return !Vantage::Obstacle(eye, way, farthest, kWalls) &&
         !Vantage::Obstacle(eye, way, isDead ? length : farthest, kPeople) && Vantage::IsDrawnFree(eye, point);
}

// Where somebody whom a bullet has struck will lie.
Vec3 OnGroundBelow(Vec3 watched) {
  const auto ground = Vantage::Obstacle(watched, -Vec3::Up, kShortFall + kWatchedHeight, LayerMask::Of({Layer_Scene}));
  return watched - Vec3::Up * std::max(ground.value_or(0) - kAboveHips, 0.0f);
}

// How much of a body about that point can be seen, or will be.
float ShareInSight(Vec3 eye, Vec3 watched, float ownRoom, State state) {
  const Vec3 aside = Normalize(Cross(Vec3::Up, watched - eye)) * kHalfBody;
  const Vec3 middle = state == State::Falls ? OnGroundBelow(watched) : watched;
  const Vec3 points[] = {watched, middle + aside, middle - aside,
                         state == State::Falls ? middle : watched + Vec3::Up * kHalfBody};
  const auto isSeen = [=](Vec3 point) {
    return IsInSight(eye, point, ownRoom, state == State::Falls || state == State::Dead);
  };
  return static_cast<float>(std::ranges::count_if(points, isSeen)) / static_cast<float>(std::size(points));
}

float SizeOf(const SceneObject& thing) {
  float size = 0;
  for (const MeshRenderer* const shown : thing.FindAllBelow<MeshRenderer>()) {
    const Vec3 extent = shown->WorldBounds().Size();
    size = std::max({size, extent.x, extent.z});
  }
  return size;
}

// What has fallen there.
PropLoad* LoadOn(Vec3 place) {
  std::vector<Ref<Collider>> touched;
  Physics().SphereAll(place, kHalfBody, LayerMask::Of({Layer_Scene, Layer_Prop}), touched);
  for (const Ref<Collider>& part : touched) {
    if (PropLoad* const load = part->Object().FindAbove<PropLoad>()) return load;
  }
  return nullptr;
}

// Whether a post or a line stands before the star or cuts off the place right beside it. It would part the picture, and
// slips between the few rays that look for what hides somebody.
bool IsCrossed(Vec3 eye, Vec3 watched, float ownRoom) {
  constexpr float kStep = 2;  // metres: a post is found in so many
  const Vec3 way = Normalize(watched - eye);
  const Vec3 aside = Normalize(Cross(Vec3::Up, way));
  const float reach = std::max(1.5f * ownRoom, 2 * kHalfBody);
  const auto beside = [&](float metres) {  // round the star, which isn't in its own way
    return Framing::Ball{watched + aside * metres - way * std::max(ownRoom - std::abs(metres), kHalfBody)};
  };
  for (float left = -reach; left < reach; left += kStep) {
    const Framing::Ball part[] = {beside(left), beside(std::min(left + kStep, reach))};
    if (Vantage::ShareCrossed(eye, part) > 0) return true;
  }
  return false;
}

// From who is thrown off a balcony or a ladder, out over the edge. Zero of who has no depth beside him.
Vec3 WayDown(const NpcController& person, Vec3 watched) {
  constexpr float kBeside = 1.6f;  // metres
  constexpr LayerMask kGround = LayerMask::Of({Layer_Scene});
  if (person.CurHitType() != HitType::Drop) return Vec3::Zero;
  Vec3 sum;
  for (int side = 0; side < kSidesTried; ++side) {
    const Vec3 way = Quat::Euler(0, 360.0f * static_cast<float>(side) / kSidesTried, 0) * Vec3::Forward;
    const bool isOpen = !Vantage::Obstacle(watched, way, kBeside, kGround) &&
                        !Vantage::Obstacle(watched + way * kBeside, -Vec3::Up, kDeepFall + kWatchedHeight, kGround);
    if (isOpen) sum += way;
  }
  return Length(sum) > 1 ? Normalize(sum) : Vec3::Zero;
}

// Whom or what the camera is to see.
struct Star {
  Vec3 place;
  float ownRoom = 0;  // metres about it in which nothing hides it
  State state = State::Lives;
  float worthOfBack = kWorthOfOtherSide;
  float worthOfBackdrop = kWorthOfBackdrop;
  Vec3 gaze{};  // or the way over an edge; zero where his face doesn't matter
};

// The offset itself if the star can be seen from there before a deep backdrop; else another side, or from higher up,
// short of the wall. Zero if there is none.
Vec3 OffsetWithFreeSight(const Star& star, Vec3 offset) {
  const float length = Length(offset);
  const Vec3 angles = Quat::LookRotation(offset).EulerAngles();
  std::vector<PlaceSearch::Candidate> views;  // from the star
  const auto consider = [&](const Lift& lift, int side) {
    const bool isBack = std::abs(side - kSidesTried / 2) < kSidesTried / 4;
    // It would run over the camera.
    if (star.state == State::DrivesOff && isBack) return;
    const Vec3 direction = Quat::Euler(DeltaAngle(0, angles.x) - lift.degrees,
                                       angles.y + 360.0f * static_cast<float>(side) / kSidesTried, 0) *
                           Vec3::Forward;
    const float beyond = length + kWallClearance - star.ownRoom;
    const auto wall = Vantage::Obstacle(star.place + direction * star.ownRoom, direction, beyond, kWalls);
    const float room = wall ? *wall + star.ownRoom - kWallClearance : length;
    if (room <= star.ownRoom + kNearestView) return;
    const float worthOfSide = side == 0 ? 1 : isBack ? star.worthOfBack : kWorthOfOtherSide;
    const float worthOfFace = 1 + kWorthOfSeeingFace * Dot(star.gaze, direction);
    views.push_back({direction * room, lift.worth * worthOfSide * worthOfFace * room / length});
  };
  for (const Lift& lift : kLifts) {
    for (int side = 0; side < kSidesTried; ++side) consider(lift, side);
  }

  using View = PlaceSearch::Candidate;
  const auto best = PlaceSearch::Best(
      views, 0,
      {[&](View& view) {
         const Vec3 away = -Normalize(Flat(view.place));
         const auto backdrop = Vantage::Obstacle(star.place + away * star.ownRoom, away, kDeepBackdrop, kWalls);
         view.worth *= 1 - star.worthOfBackdrop * (1 - backdrop.value_or(kDeepBackdrop) / kDeepBackdrop);
       },
       [&](View& view) { view.worth *= ShareInSight(star.place + view.place, star.place, star.ownRoom, star.state); },
       [&](View& view) {
         // Of the dead one must rather see the face, and the place.
         const bool isUpright = star.state == State::Lives || star.ownRoom >= kHalfVehicle;
         if (isUpright && IsCrossed(star.place + view.place, star.place, star.ownRoom)) {
           view.worth *= 1 - kWorthOfNoPost;
         }
       }});
  return best ? best->place : Vec3::Zero;
}

}  // namespace

void CameraDeath::OnCreate() {
  CameraBase::OnCreate();
  SetLive(false);
  SetCameraDepth(CameraDepth::kKill);
}

void CameraDeath::OnStart() {
  DrawOutlines();
  // Later than the mission's other listeners, so that they hear of DeathCam before they hear of the pass.
  EngineNotifications::MissionStateChanged.Add(this, &CameraDeath::MissionStateChangedCallback);
  PropBomb::Lit.Add(this, &CameraDeath::AwaitBlast);
}

void CameraDeath::OnLateFrame() {
  if (!targetTrans || !IsLive()) return;
  const float dt = Time().Delta();
  secondsWatched += dt;
  if (lastShot && lastShot->Film(dt)) return;
  lastShot.reset();
  if (!hasSunk) watched = Lerp(watched, PlaceOfTarget(), CatchUpShare(kTurnSpeed, dt));
  if (manner == Manner::Saved) ComeNearer(dt);
  const float leash = manner == Manner::Wreck || manner == Manner::Saved ? 0 : kLongestWayAlone;
  // Who only drops to the ground doesn't draw it down behind a railing.
  const float height = Clamp(followed.y, watched.y - kShortFall, watched.y + kShortFall);
  followed = MoveTowards(watched, {followed.x, watched.y, followed.z}, leash);
  followed.y = height;
  offset = Quat::Euler(0, swing * dt, 0) * offset;
  const Vec3 next = Lerp(Object().Position(), followed + offset, CatchUpShare(kChaseSpeed, dt));
  if (Vantage::HasRoom(next)) Object().SetPosition(next);
  // Rather than glide past an awning, it cuts to where it goes.
  const Vec3 goal = followed + offset;
  if (hasLanding && !isAtRest && !IsInSight(Object().Position(), watched, ownRoom, /*isDead=*/false) &&
      IsInSight(goal, watched, ownRoom, /*isDead=*/false)) {
    Object().SetPosition(goal);
  }
  nextLook -= dt;
  if (nextLook <= 0) {
    nextLook = kLookInterval;
    ShowThroughCover();
    const float seen = ShareInSight(Object().Position(), watched, ownRoom, StateOfTarget());
    const bool comesToRest = !isAtRest && Distance(std::exchange(lastWatched, watched), watched) < kStillWay;
    isAtRest = isAtRest || comesToRest;
    if (!hasLanding && manner != Manner::Buried) LookForLanding();
    const bool isTold = manner == Manner::Buried || hasSunk;
    if (!isTold && (seen == 0 || (comesToRest && seen < kLeastAtRest))) TakePlace(offset);
    if (BeginLastShot(comesToRest)) return;
    if (comesToRest && !hasSunk) LookForFace();
    // A post may come between the two, or he may have been thrown.
    if (ShareInSight(PlaceAfter(2 * kLookInterval), watched, ownRoom, StateOfTarget()) < 1) swing = 0;
  }
  LookAtTarget();

  const auto* const person = targetTrans->Find<NpcController>();
  const bool isToldByHim = manner != Manner::Buried && IsBodyInOpen();
  if (isAtRest && isToldByHim) {
    // Of who has sunk only a hat is left.
    const float lens = hasSunk ? kLensOnHat : kLensAtRest;
    SetFieldOfView(Lerp(FieldOfView(), lens, CatchUpShare(kLensSpeedAtRest, dt)));
  }
  if (!hasSunk && person) hasSunk = Corpse::SplashIfSunk(*person).has_value();
  const bool isDown = IsBodyInOpen() && Vantage::Obstacle(watched, -Vec3::Up, kLowHips, LayerMask::Of({Layer_Scene}));
  secondsDown = isDown ? secondsDown + dt : 0;
}

// Of who dies in a vehicle, one must see more than him.
bool CameraDeath::IsBodyInOpen() const {
  const auto* const person = targetTrans->Find<NpcController>();
  return person && !person->IsAlive() && !person->CurVehicle();
}

// To who is saved, until one sees the relief in his face.
void CameraDeath::ComeNearer(float seconds) {
  constexpr float kNearest = 1.7f;       // metres
  constexpr float kNearestToAll = 2.7f;  // those who rejoice with him stay in the picture
  constexpr float kSpeed = 0.65f;        // a second
  const float metres = Length(offset);
  const float nearest = HasFriendsAbout() ? kNearestToAll : kNearest;
  if (metres > nearest) offset = offset * (std::max(metres - kSpeed * seconds, nearest) / metres);
}

bool CameraDeath::HasFriendsAbout() const {
  constexpr float kReach = 2.2f;  // metres
  const MissionCtrl* const mission = MissionCtrl::Current();
  return mission && std::ranges::any_of(mission->Object().FindAllBelow<NpcController>(), [&](NpcController* person) {
           return &person->Object() != targetTrans.Get() && person->IsAlive() && !person->invincible2All &&
                  Distance(person->Object().Position(), targetTrans->Position()) < kReach;
         });
}

// One sees the blast first. Who rolls on for long is cut short.
bool CameraDeath::BeginLastShot(bool comesToRest) {
  constexpr float kSecondsOfBlast = 1.4f;  // then there is only smoke
  constexpr float kLongestRoll = 0.5f;
  if (isLoss || hasSunk) return false;
  const bool isThrown = IsWagonThrown();
  const bool isBlastSeen = secondsWatched > kSecondsOfBlast;
  // A wreck may yet roll over who lies beside it.
  const bool mayRoll = fire && fire->Find<VehicleController>();
  if (NpcController* const victim = isBlastSeen || mayRoll ? VictimOfFire() : nullptr) {
    if (isThrown || !isBlastSeen) return false;
    lastShot = LastShot::ClearOf(*fire, *victim, *this);
    fire = nullptr;
  } else if (IsBodyInOpen() && (comesToRest || secondsDown > kLongestRoll)) {
    lastShot = LastShot::Of(*targetTrans->Find<NpcController>(), *this,
                            comesToRest ? Tableau::Seen::Lying : Tableau::Seen::Falling, /*mayBeWide=*/comesToRest);
  }
  if (!lastShot || !lastShot->Film(0)) return false;
  ShowBlood();
  return true;
}

// Whoever tipped over an edge may have begun to bleed up there.
void CameraDeath::ShowBlood() {
  auto* const person = targetTrans->Find<NpcController>();
  if (!person || !NpcWounds::BleedsFromHead(*person) || !KillMgr::ShowsBlood()) return;
  person->BleedHere();
  StartRoutine(SoakClothes(*person, watched - Object().Position()));
}

bool CameraDeath::IsWagonThrown() {
  constexpr float kLeastLength = 10;
  constexpr float kWay = 0.6f;
  constexpr float kRoof = 4;  // it may also tip over
  if (!fire) return false;
  const Vec3 roof = fire->Position() + fire->Up() * kRoof;
  return Distance(std::exchange(roofOfFire, roof), roof) > kWay && SizeOf(*fire) > kLeastLength;
}

NpcController* CameraDeath::VictimOfFire() const {
  constexpr float kReach = 9;  // metres
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!fire || !mission) return nullptr;
  NpcController* nearest = nullptr;
  float least = kReach;
  for (NpcController* const person : mission->Object().FindAllBelow<NpcController>()) {
    if (person->IsAlive() || person->invincible2All || !mission->CheckKillTarget(person)) continue;
    const SceneObject* const hips = person->BoneNode(HumanBone::Hips);
    const float metres = hips ? Distance(hips->Position(), fire->Position()) : least;
    if (metres >= least || Water::Covers(hips->Position())) continue;
    least = metres;
    nearest = person;
  }
  return nearest;
}

void CameraDeath::LookForFace() {
  if (manner == Manner::Buried || !IsBodyInOpen()) return;
  const auto& person = *targetTrans->Find<NpcController>();
  if (Vantage::IsFaceTurnedTo(Object().Position(), person)) return;
  const Vec3 better = OffsetWithFreeSight(
      {.place = watched, .ownRoom = ownRoom, .state = StateOfTarget(), .gaze = Vantage::GazeOf(person)}, offset);
  if (better != Vec3::Zero && Vantage::IsFaceTurnedTo(watched + better, person)) TakePlace(better);
}

// Who falls far would be hidden by awnings and crowns as he lands: on the way down, the camera glides to where he
// isn't.
void CameraDeath::LookForLanding() {
  const auto ground = Vantage::Obstacle(watched, -Vec3::Up, kHighestDrop, LayerMask::Of({Layer_Scene}));
  hasLanding = placeOfDeed.y - watched.y > kDeepFall && ground;
  if (!hasLanding) return;
  const Vec3 landing = watched - Vec3::Up * (*ground - kAboveHips);
  ShapeSceneryAround(landing, Length(offset));
  const Vec3 better = OffsetWithFreeSight({landing, ownRoom, StateOfTarget()}, offset);
  if (better == Vec3::Zero) return;
  offset = better;
  swing = 0;
}

bool CameraDeath::FindOffset(Vec3 wish) {
  const bool isInWreck = manner == Manner::Wreck && targetTrans->FindAbove<VehicleController>();
  const float targetsRoom = isInWreck || targetTrans->Find<VehicleController>() ? kHalfVehicle : 0;
  const bool isFaceWanted = manner == Manner::AsPhotographed || manner == Manner::Saved;
  const float worthOfBack = isFaceWanted ? kWorthOfItsBack : kWorthOfOtherSide;
  const auto* const person = targetTrans->Find<NpcController>();
  const bool isKnownByFace = person && person->IsAlive() && !targetTrans->FindAbove<VehicleController>();
  const Vec3 wayDown = person && !person->IsAlive() ? WayDown(*person, watched) : Vec3::Zero;
  const Vec3 gaze = isKnownByFace ? Vantage::GazeOf(*person) : wayDown;
  // What he has died of tells more than the town: a load, from its front, or what he falls from.
  const bool isBackdropGiven = manner == Manner::Buried || wayDown != Vec3::Zero || BackdropOfSaved();
  const float worthOfBackdrop = isBackdropGiven ? 0 : kWorthOfBackdrop;
  for (const float vessel : {0.0f, kRoomOfVessel}) {
    ownRoom = targetsRoom + vessel;
    offset = OffsetWithFreeSight({watched, ownRoom, StateOfTarget(), worthOfBack, worthOfBackdrop, gaze}, wish);
    if (offset != Vec3::Zero) return true;
  }
  return false;
}

void CameraDeath::TakePlace(Vec3 wish) {
  followed = watched;
  if (!FindOffset(wish)) offset = wish;
  Object().SetPosition(watched + offset);

  // Of who is saved one sees more and more of the face.
  const bool leavesHisFront = Dot(Cross(Vec3::Up, offset), targetTrans->Forward()) < 0;
  const float first = manner == Manner::Saved && leavesHisFront ? -kSwing : kSwing;
  for (const float wanted : {first, -first, 0.0f}) {
    swing = manner == Manner::AsPhotographed ? 0 : wanted;
    const Vec3 end = PlaceAfter(kSwingSeconds);
    if (Vantage::HasRoom(end) && ShareInSight(end, watched, ownRoom, StateOfTarget()) == 1) break;
  }
}

// Who hides under the ground is watched where he will come up.
Vec3 CameraDeath::AboveGround(Vec3 point) {
  constexpr LayerMask kGround = LayerMask::Of({Layer_Scene});
  constexpr float kDeepestHole = 6;
  const Vec3 dry = Water::SurfaceOver(point);
  if (dry != point || Vantage::Obstacle(point, -Vec3::Up, kHighestDrop, kGround)) return dry;
  const auto ground = Vantage::Obstacle(point + Vec3::Up * kDeepestHole, -Vec3::Up, kDeepestHole, kGround);
  return ground ? point + Vec3::Up * (kDeepestHole - *ground + kWatchedHeight) : point;
}

CameraDeath::State CameraDeath::StateOfTarget() const {
  const bool isDriven = targetTrans->FindAbove<VehicleController>() != nullptr;
  if (targetTrans->layer != Layer_Dead) return isLoss && isDriven ? State::DrivesOff : State::Lives;
  return manner == Manner::AsItHappens && !isDriven ? State::Falls : State::Dead;
}

VehicleController* CameraDeath::VehicleInPicture() const {
  auto* const vehicle = targetTrans->FindAbove<VehicleController>();
  const bool isTold = vehicle && (targetTrans->layer != Layer_Dead || &vehicle->Object() == targetTrans.Get() ||
                                  vehicle->CheckDriver(*targetTrans));
  return isTold ? vehicle : nullptr;
}

Vec3 CameraDeath::PlaceAfter(float seconds) const { return followed + Quat::Euler(0, swing * seconds, 0) * offset; }

void CameraDeath::LookAtTarget() {
  // A blast needs its own room above, and a photograph has its subject in the middle.
  const bool isLow = targetTrans->Find<NpcController>() && manner != Manner::AsPhotographed;
  if (manner == Manner::Shattered) return Object().LookAt(watched);
  const float metres = Distance(Object().Position(), watched);
  const float towardsFace = manner == Manner::Saved ? kToFace * Clamp01(kWholeFigure - metres) : 0;
  const float above = isLow ? kHeadroom * std::max(metres - kWholeFigure, 0.0f) + towardsFace : 0;
  Object().LookAt(watched + Vec3::Up * (above - (isLoss ? kRoomForCaption * metres : 0)));
}

void CameraDeath::SetTarget(SceneObject* target, Manner newManner, Importance importance) {
  const std::int64_t frame = Time().FrameCount();
  if (importance == Importance::Named) {
    frameOfNamed = frame;
  } else if (frameOfNamed == frame) {
    return;
  }
  targetTrans = target;
  manner = newManner;
  const auto* const vehicle = target->Find<VehicleController>();
  if ((vehicle && !vehicle->IsAlive()) || target->Find<PropBomb>()) fire = target;
  placeOfDeed = target->Position();
}

void CameraDeath::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  if (oldState != MissionState::Sniping || curState != MissionState::DeathCam) return;
  Watch();
  if (MissionCtrl* const mission = MissionCtrl::Current()) mission->SetCurMissionState(MissionState::Pass);
}

void CameraDeath::AwaitBlast(PropBomb& bomb) {
  constexpr float kMetres = 4.5f;
  constexpr float kPaceOfFuse = 0.4f;   // one sees who it is
  constexpr float kLongestWait = 2.5f;  // real seconds
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission || !MissionCtrl::IsSniping() || LiveStandIn() || !CurrentMode().rules.killCamEndsMission) return;
  const std::vector<Ref<SceneObject>> left = mission->LastTargets();
  const bool isLast = !left.empty() && std::ranges::all_of(left, [&](const Ref<SceneObject>& one) {
    const auto* const person = one->Find<NpcController>();
    return person && !person->CurVehicle() && Distance(one->Position(), bomb.Object().Position()) < bomb.damageRadius;
  });
  if (!isLast) return;

  SetTarget(left.front().Get());
  fire = &bomb.Object();
  watched = PlaceOfTarget();
  ShapeSceneryAround(watched, kMetres);
  followed = watched;
  offset = PlaceSearch::Before(*targetTrans, kMetres) - watched;
  swing = 0;
  Object().SetPosition(watched + offset);
  LookAtTarget();
  isAwaiting = true;
  EngineNotifications::RaisePlayInterrupted(true);
  SetLive(true);
  Time().Slow(*this, kPaceOfFuse);
  After(Wait::RealSeconds(kLongestWait), [this] { StopAwaiting(); });
}

// Somebody has survived it.
void CameraDeath::StopAwaiting() {
  if (!std::exchange(isAwaiting, false)) return;
  Time().Release(*this);
  SetLive(false);
  EngineNotifications::RaisePlayInterrupted(false);
}

bool CameraDeath::CanWatch(SceneObject& target, Manner newManner) {
  isLoss = true;
  SetTarget(&target, newManner);
  watched = PlaceOfTarget();
  ShapeSceneryAround(watched, Length(Wish()));
  return FindOffset(Wish());
}

bool CameraDeath::WatchFall(NpcController& victim) {
  SetTarget(&victim.Object(), Manner::AsItHappens);
  if (const Ref<PlayerController> player = PlayerController::Instance) {
    Object().SetPosition(player->playerCamera->Object().Position());
  }
  lastShot = LastShot::Of(victim, *this, Tableau::Seen::Falling, /*mayBeWide=*/false);
  if (lastShot && lastShot->Film(0)) {
    SetLive(true);
    return true;
  }
  lastShot.reset();
  if (!CanWatch(victim.Object())) return false;
  isLoss = false;
  Watch();
  return true;
}

// What the mission names to be seen behind him.
const SceneObject* CameraDeath::BackdropOfSaved() const {
  const MissionCtrl* const mission = MissionCtrl::Current();
  return manner == Manner::Saved && mission ? mission->backdrop.Get() : nullptr;
}

Vec3 CameraDeath::Wish() const {
  if (const VehicleController* const vehicle = isLoss && manner == Manner::AsItHappens ? VehicleInPicture() : nullptr) {
    const float share = std::max(1.0f, SizeOf(vehicle->Object()) / kLengthOfVan);
    return Quat::LookRotation(Flat(vehicle->Object().Forward())) * kFromEscapingVehicle * share;
  }
  if (const SceneObject* const backdrop = BackdropOfSaved()) {
    const Vec3 toBackdrop = Normalize(Flat(backdrop->Position() - watched));
    return Vec3::Up * kFromSaved.y - toBackdrop * Length(Flat(kFromSaved));
  }
  if (manner == Manner::Saved) return Quat::LookRotation(Flat(-targetTrans->Forward())) * kFromSaved;
  const Ref<PlayerController> player = PlayerController::Instance;
  if (manner == Manner::Shattered && player) {
    const Quat fromPlayer = Quat::LookRotation(Flat(watched - player->Object().Position()));
    return fromPlayer * kFromThing * std::max(SizeOf(*targetTrans), kSmallThing);
  }
  if (!player || (manner != Manner::Wreck && manner != Manner::AsPhotographed)) {
    const Vec3 wish = offsetTrans - Vec3::Up * kWatchedHeight;
    if (manner != Manner::Buried) return wish * (isLoss && manner == Manner::AsItHappens ? kShareForLoss : 1);
    const PropLoad* const load = LoadOn(watched);
    return wish * std::max(kNearestToLoad, load ? kLoadsInPicture * SizeOf(load->Object()) / Length(wish) : 0);
  }
  if (manner == Manner::AsPhotographed && targetTrans->Find<NpcController>()) {
    return Quat::LookRotation(Flat(-targetTrans->Forward())) * kFromSitter;
  }
  const Vec3 line = Flat(watched - player->Object().Position());
  const Quat fromPlayer = Quat::LookRotation(line);
  if (manner == Manner::AsPhotographed) return fromPlayer * kFromSitter;
  // Only from the side one knows a burnt car for one.
  if (const auto* const vehicle = targetTrans->FindAbove<VehicleController>()) {
    const Vec3 side = Flat(vehicle->Object().Right());
    constexpr float kShareForTrain = 1.35f;
    const float share = Clamp(SizeOf(vehicle->Object()) / kLengthOfVan, 1, kShareForTrain);
    return Quat::LookRotation(Dot(side, line) > 0 ? side : -side) * kFromWreck * share;
  }
  return fromPlayer * kFromWreck * (targetTrans->Find<NpcController>() ? kShareForPerson : 1);
}

void CameraDeath::WatchLoss() {
  isLoss = true;
  Watch();
  if (!IsLive()) return;
  VehicleController* const vehicle = VehicleInPicture();
  colours = PaleTheWorld(*camera, vehicle ? &vehicle->Object() : targetTrans.Get());
  ShowThroughCover();
}

void CameraDeath::ShowThroughCover() {
  constexpr float kOwnRoom = 0.35f;
  const auto* const person = targetTrans->Find<NpcController>();
  const SceneObject* const trunk = person ? person->BoneNode(HumanBone::Spine) : nullptr;
  if (!colours || !trunk || person->CurVehicle()) return;
  const Vec3 eye = Object().Position();
  const Vec3 place = trunk->Position();
  const Vec3 way = Normalize(place - eye);
  const float length = Distance(place, eye) - kOwnRoom;
  // He would seem to lie on whoever stands before him.
  constexpr float kBeyond = 0.7f;  // or those right beside him would stay
  const Framing::Ball behind{place + way * kBeyond};
  if (Vantage::Obstacle(eye, way, length, kPeople)) Framing::ClearSight(eye, {&behind, 1}, *targetTrans);
  const bool isCovered =
      !Water::Covers(place) &&
      (!Vantage::IsDrawnFree(eye, place) || Vantage::Obstacle(eye, way, length, kWalls | LayerMask::Of({Layer_Prop})));
  colours->clear = isCovered ? CameraClear::Depth : CameraClear::Nothing;
}

void CameraDeath::Watch() {
  if (!targetTrans) return;
  watched = PlaceOfTarget();
  lastWatched = watched + Vec3::Up * kHighestDrop;
  ShapeSceneryAround(watched, Length(Wish()));
  // A film of how it came to that goes on from where it is, if that is near. Of who is saved one must see the relief.
  constexpr float kNearest = 0.8f;  // by the distance that it wishes
  constexpr float kFarthest = 1.8f;
  const std::optional<Vec3> eye = CameraKill::Instance ? CameraKill::Instance->HandOver() : std::nullopt;
  const float share = eye ? Distance(*eye, watched) / Length(Wish()) : 0;
  const bool maySeeItFromThere = manner != Manner::Buried && manner != Manner::Saved;
  const bool goesOn = maySeeItFromThere && share > kNearest && share < kFarthest;
  const bool isThere = std::exchange(isAwaiting, false);
  TakePlace(isThere ? Object().Position() - watched : goesOn ? *eye - watched : Wish());
  LookAtTarget();
  if (PropLoad* const load = manner == Manner::Buried ? LoadOn(watched) : nullptr)
    load->filmedFrom = Object().Position();
  SetLive(true);
  secondsWatched = 0;
  std::vector<Framing::Ball> subject{{watched}};
  if (StateOfTarget() == State::Falls) {
    const Vec3 lying = OnGroundBelow(watched);
    const Vec3 aside = Normalize(Cross(Vec3::Up, watched - Object().Position())) * kHalfBody;
    subject.insert(subject.end(), {{lying}, {lying + aside}, {lying - aside}});
  } else if (manner == Manner::AsPhotographed) {
    // Nobody should walk into it, either.
    const Vec3 aside = Normalize(Cross(Vec3::Up, watched - Object().Position()));
    for (const float metres : {-2.0f, -1.0f, 1.0f, 2.0f}) subject.push_back({watched + aside * metres});
  }
  if (manner != Manner::Wreck) Framing::ClearSight(Object().Position(), subject, *targetTrans);

  if (manner == Manner::Shattered) StartRoutine(ShowBurst());
  if (manner >= Manner::AsItHappens) return;
  Time().Slow(*this, timeScale);
  After(Wait::Frames(frame), [this] { Time().Release(*this); });
}

// A blast throws a body off its feet. A thing that has come down lies on the ground, though its body may fall on.
Vec3 CameraDeath::PlaceOfTarget() const {
  if (const auto* const prop = targetTrans->Find<PropBase>()) {
    if (manner == Manner::Shattered && prop->centerPoint) return prop->centerPoint->Position();
    const bool hasFallen = targetTrans->Position().y < placeOfDeed.y - kWatchedHeight;
    const float drop =
        hasFallen ? Vantage::Obstacle(placeOfDeed, -Vec3::Up, kHighestDrop, LayerMask::Of({Layer_Scene})).value_or(0)
                  : 0;
    return Water::SurfaceOver(placeOfDeed + Vec3::Up * (kAboveThing - drop));
  }
  const auto* const person = targetTrans->Find<NpcController>();
  const SceneObject* const hips = person ? person->BoneNode(HumanBone::Hips) : nullptr;
  return AboveGround(hips ? hips->Position() + Vec3::Up * kAboveHips
                          : targetTrans->Position() + Vec3::Up * kWatchedHeight);
}

// Whom a thing there would have harmed, or who has lost it.
NpcController* CameraDeath::WitnessAt(Vec3 place) {
  constexpr float kReach = 2;  // metres on the ground
  const MissionCtrl* const mission = MissionCtrl::Current();
  NpcController* nearest = nullptr;
  float least = kReach;
  if (!mission) return nullptr;
  for (NpcController* const person : mission->Object().FindAllBelow<NpcController>()) {
    const Vec3 way = person->Object().Position() - place;
    const bool isThere = person->IsAlive() && !person->toolMan && person->BoneNode(HumanBone::Head);
    if (!isThere || std::abs(way.y) > kReach || Length(Flat(way)) >= least) continue;
    least = Length(Flat(way));
    nearest = person;
  }
  return nearest;
}

// Time hardly passes at first, and is back as its pieces come down.
Routine CameraDeath::ShowBurst() {
  constexpr float kSeconds = 1.5f;
  constexpr float kSlowest = 0.05f;
  const bool isSmall = SizeOf(*targetTrans) <= kSmallThing;  // of a large one, the pieces tell it
  for (float seconds = 0; seconds < kSeconds; seconds += Time().RealDelta()) {
    const float share = seconds / kSeconds;
    Time().Slow(*this, Lerp(kSlowest, 1, share * share * share));
    co_await Wait::NextFrame();
  }
  Time().Release(*this);
  manner = Manner::AsItHappens;
  if (!targetTrans) co_return;
  // Or one sees whom the mission tells of: he is beside what it names to be seen.
  const MissionCtrl* const mission = MissionCtrl::Current();
  const SceneObject* const named = mission ? mission->backdrop.Get() : nullptr;
  if (NpcController* const witness = isSmall ? WitnessAt(watched) : named ? WitnessAt(named->Position()) : nullptr) {
    if (witness->npcModelCtrl) witness->npcModelCtrl->Object().FindOrAdd<Face>().Gasp();
    SetTarget(&witness->Object(), Manner::Saved);
    watched = PlaceOfTarget();
    TakePlace(Wish());
    LookAtTarget();
    co_return;
  }
  constexpr float kStepBack = 2.2f;  // those who stood round it come into the picture
  constexpr float kLower = 0.5f;     // and the town behind them
  watched = PlaceOfTarget();
  const Vec3 wish = Vec3{offset.x, offset.y * kLower, offset.z} * kStepBack;
  if (Vantage::HasRoom(watched + wish) && Vantage::IsFree(watched + wish, watched)) {
    followed = watched;
    offset = wish;
    Object().SetPosition(watched + offset);
  } else {
    TakePlace(wish);
  }
  LookAtTarget();
}
