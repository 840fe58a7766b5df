#include "game/player/cameras/KillFall.h"

#include <algorithm>
#include <span>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/CatchUp.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Ragdoll.h"
#include "engine/render/Renderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/npc/Adrift.h"
#include "game/npc/Corpse.h"
#include "game/npc/Furniture.h"
#include "game/npc/KillMgr.h"
#include "game/npc/LaidBody.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/Sinking.h"
#include "game/npc/Slump.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/Keepsake.h"
#include "game/player/cameras/KillFilm.h"
#include "game/player/cameras/KillLens.h"
#include "game/player/cameras/KillVictim.h"
#include "game/player/cameras/LastTouch.h"
#include "game/player/cameras/XRayEnding.h"
#include "game/player/weapons/WeaponController.h"

namespace {

// Limp, he sits down before he topples over.
bool SitsUp(const NpcController& person) {
  constexpr float kUpright = 0.35f;  // the height of his back's direction
  const Ragdoll& limbs = person.npcModelCtrl->Limbs();
  return limbs.IsLimp() && !limbs.muscles.IsSeated() && -person.animator->Bone(HumanBone::Chest)->Right().y > kUpright;
}

}  // namespace

KillFall::KillFall(const KillFilm& film, KillVictim& victim, KillLens& lens, CameraBase& camera, float seconds)
    : film(film),
      victim(victim),
      lens(lens),
      camera(camera),
      isSwimmer(Water::Covers(victim.Hips())),
      canFall(victim.person && IsUpright(*victim.person->animator) && !victim.person->CurVehicle()),
      pace(film, victim, camera, canFall),
      viewPoint(lens.ViewPoint()),
      seconds(seconds) {
  constexpr float kRoomForCompany = 1.15f;
  FindOthers();
  stand.emplace(victim, lens.Position(), film.pullDis * (company.empty() ? 1 : kRoomForCompany), film.pullHeight);
  // Round a corner or behind a rail one wouldn't see him fall.
  constexpr float kLeastSeen = 0.75f;
  constexpr float kMostCrossed = 0.1f;
  const bool staysThere = film.isWitness && Vantage::ShareSeen(lens.Position(), victim.AsHeWillLie()) > kLeastSeen &&
                          Vantage::ShareCrossed(lens.Position(), victim.AsHeWillLie()) < kMostCrossed;
  if (staysThere) stand->CutTo(lens.Position());
  if (victim.person) victim.person->filmedFrom = stand->AtRest();
  if (!IsFrozen()) {
    BeginToFall();
    pace.Return(0, 0);
  }
  ClearTheSet();
  if (!victim.person) return;
  if (!victim.person->CurVehicle() && !IsSeated(*victim.person->animator)) MakeRoomToLie();
  if (canFall) PartFellows();
  if (IsUpright(*victim.person->animator)) {
    Framing::ClearGround(victim.AsHeWillLie(/*obstacles=*/{}), *victim.person);
  }
}

void KillFall::MakeRoomToLie() const {
  std::vector<Vec3> taken = LaidBody::PlacesOfDeadAbout(*victim.person);
  for (const Framing::Ball& part : victim.AsHeWillLie(/*obstacles=*/{})) taken.push_back(part.center);
  KnockOverFurniture(taken, stand->AtRest());
}

// Whom the same bullet has struck falls the same way, and would come down in him. Under the X-ray one doesn't see that
// he steps aside; else the blow throws him there.
void KillFall::PartFellows() {
  constexpr float kApart = 1;  // metres
  constexpr float kReach = 2;
  constexpr float kRadius = 0.3f;
  const Ref<PlayerController> player = PlayerController::Instance;
  if (!player || !player->weaponCtrl) return;
  const Vec3 place = victim.person->Object().Position();
  // Beyond him, so that he stays in sight.
  const Vec3 across = Cross(Vec3::Up, victim.wayOfFall);
  const float side = Dot(stand->AtRest() - place, across) > 0 ? -1.0f : 1.0f;
  for (NpcController* const other : player->weaponCtrl->LastVictims()) {
    if (other == victim.person.Get() || other->CurVehicle()) continue;
    const Vec3 way = other->Object().Position() - place;
    const float aside = Dot(way, across);
    if (Length(way) > kReach || aside * side > kApart) continue;
    const Vec3 wanted = other->Object().Position() + across * (side * kApart - aside);
    const bool isFree = !Physics().SphereTouchesAny(wanted + Vec3::Up, kRadius,
                                                    LayerMask::Of({Layer_Scene, Layer_Collider, Layer_Vehicle}));
    if (!isFree) continue;
    if (victim.xRay) {
      other->Object().SetPosition(wanted);
    } else {
      fellows.push_back({other, wanted - other->Object().Position()});
    }
  }
}

void KillFall::ThrowFellows() {
  constexpr float kSeconds = 0.5f;
  const float before = thrown;
  thrown = std::min(thrown + Time().Delta() / kSeconds, 1.0f);
  const float step = SmoothStep(thrown) - SmoothStep(before);
  for (const Fellow& fellow : fellows) {
    if (fellow.person) fellow.person->Object().SetPosition(fellow.person->Object().Position() + fellow.way * step);
  }
}

void KillFall::FindOthers() {
  constexpr float kReachOfDead = 1.6f;
  constexpr float kReachOfCompany = 6;
  const MissionCtrl* const mission = MissionCtrl::Current();
  heap.clear();
  company.clear();
  if (!mission || !victim.person) return;
  for (NpcController* const person : mission->Object().FindAllBelow<NpcController>()) {
    if (person == victim.person.Get() || person->invincible2All) continue;  // as stage hands are
    const std::vector<SkinnedMeshRenderer*> skins = person->Object().FindAllBelow<SkinnedMeshRenderer>();
    if (!skins.empty() && std::ranges::none_of(skins, &SkinnedMeshRenderer::IsEnabled)) continue;
    const float metres = Distance(person->Object().Position(), victim.person->Object().Position());
    const bool isDead = person->Object().layer == Layer_Dead;
    if (isDead && metres < kReachOfDead) heap.emplace_back(person);
    if (!isDead && metres < kReachOfCompany) company.emplace_back(person);
  }
}

void KillFall::ClearTheSet() const {
  if (!victim.person) return;
  Framing::ClearSight(stand->AtRest(), IsFrozen() ? KillVictim::Body() : victim.AsHeWillLie(), victim.person->Object());
}

// He begins to fall while the flesh is still closing.
bool KillFall::IsFrozen() const {
  return IsSlowMotion() && victim.xRay && victim.xRay->CurStep() < XRayEnding::Step::Closing;
}

// With his hat and his blood in the air.
void KillFall::BeginToFall() {
  victim.isFalling = true;
  victim.SetSpeed(1);
  victim.ShowBlow();
  if (victim.person && !isSwimmer) Keepsake::Drop(*victim.person);
  ClearTheSet();
  if (victim.person && IsUpright(*victim.person->animator)) {
    Framing::ClearBeside(victim.AsHeWillLie(/*obstacles=*/{}), *victim.person);
    FindOthers();
  }
}

void KillFall::Film(float passed) {
  constexpr float kPaceUnderXRay = 0.13f;
  constexpr float kPullBackProgress = 0.1f;
  constexpr float kSecondsUntilFallen = 0.6f;
  constexpr float kSecondsBetweenLooks = 0.2f;
  constexpr float kStillFor = 0.12f;  // as he is for a moment before he rolls over, but not so long
  constexpr float kLongestInTheAir = 6;
  constexpr float kLongestOnHisFeet = 2.8f;
  constexpr float kSecondsAfterLanding = 0.7f;
  constexpr float kSecondsToSeeBlow = 0.35f;
  const bool isFrozen = IsFrozen();
  if (isFrozen) victim.SetSpeed(pace.UnderXRay(secondsSinceHit) * KillMgr::RealTimePace());
  if (!isFrozen) {
    secondsMoving += Time().Delta();
    secondsBackingAway += passed * pace.OfCamera();
    if (!victim.isFalling) BeginToFall();
  }
  if (thrown < 1) ThrowFellows();
  seconds += passed * (isFrozen ? kPaceUnderXRay : pace.OfCamera());
  if (!isFrozen) pace.Return(passed, secondsSinceHit);
  progress = std::max(film.timeScaleCurve.Evaluate(seconds), 1.0f);

  if (lastShot && !lastShot->Film(passed)) {
    lastShot.reset();
    BeginAnew(lens.Position());
    LookForBody(nextLook == 0);
  }
  if (lastShot) return;
  const float pulledBack = Clamp01((progress - 1) / kPullBackProgress);
  const bool hasBackedAway = pulledBack > 0.999f;
  const bool isSinking = SinksDown();
  const bool isStill =
      !isSinking && secondsMoving >= kSecondsUntilFallen && victim.SecondsStill(Time().Delta()) > kStillFor;
  // However far or late he falls, one sees how he hits the ground.
  const float longest = pace.HasLeftHisGround() ? kLongestInTheAir : canFall ? kLongestOnHisFeet : 0;
  const bool sitsUp = canFall && secondsMoving < longest && SitsUp(*victim.person);
  if (sitsUp || (secondsMoving < longest && !victim.sunkAt && !victim.IsNearGround())) {
    secondsToFall = std::max(secondsToFall, secondsMoving + kSecondsAfterLanding);
  }
  const bool hasFallen = !isSinking && !sitsUp && (nextLook > 0 || isStill || secondsMoving > secondsToFall);
  if (secondsMoving >= kSecondsUntilFallen + nextLook && hasFallen) {
    const bool isFirstLook = nextLook == 0;
    const bool hasJustStopped = isStill && !std::exchange(wasStill, isStill);
    // Nobody looks at him for as long as he would lie there before he bleeds.
    if (isFirstLook && victim.person && !isSwimmer) victim.person->BleedHere();
    if ((isFirstLook || hasJustStopped) && BeginLastShot()) return;
    LookForBody(isFirstLook);
    if (victim.person) LastTouch::Begin(*victim.person, stand->AtRest(), /*isCut=*/false);
    if (isFirstLook) stand->StayWithHim();
    if (hasBackedAway) stand->ChooseDrift();
    nextLook += kSecondsBetweenLooks;
  }
  if (!victim.sunkAt && victim.isFalling && victim.person) victim.sunkAt = Corpse::SplashIfSunk(*victim.person);
  viewPoint += stand->FallAlong();
  if (const auto place = hasCutInFall ? std::nullopt : stand->PlaceAboveFall()) {
    hasCutInFall = true;
    BeginAnew(*place);
  }
  if (!isFrozen) stand->GiveWay(pulledBack, Time().Delta());
  if (hasBackedAway && !IsSlowMotion()) stand->Drift(passed);
  const bool isSeenThrough = victim.xRay && victim.xRay->CurStep() != XRayEnding::Step::Over;
  // Of whom one sees only head and chest over a plant, one sees the blow from there, too.
  const bool hasSeenBlow = pace.SecondsFalling() > kSecondsToSeeBlow;
  if (!isSeenThrough && hasSeenBlow && stand->IsHiddenOnTheWay(pulledBack)) {
    // Who stays on his seat needn't be followed down.
    const bool staysSeated = victim.person && IsSeated(*victim.person->animator);
    if (staysSeated && !IsSlowMotion() && BeginLastShot()) return;
    LookForBody(nextLook == 0);
    if (stand->At(0) != stand->AtRest()) BeginAnew(stand->AtRest());
  }
  if (isFrozen) stand->GoRoundWound(passed);
  if (victim.isFalling && !isSwimmer) LightHim();
  if (victim.isFalling && victim.HasSunk()) {
    victim.person->npcModelCtrl->Limbs().muscles.ShowFrontTo(stand->AtRest());
  }
  FilmHim(pulledBack, passed);
  secondsSinceHit += passed;
}

// Limp, he would hang over a thing, or balance on his knees, until the cut.
bool KillFall::SinksDown() {
  constexpr float kShortestSitting = 0.1f;  // seconds: or he would seem to rest there
  constexpr float kShortestLimp = 0.45f;
  constexpr float kShortestHanging = 0.6f;
  constexpr float kShortestRest = 0.06f;
  constexpr float kSlow = 1.1f;  // metres a second
  constexpr float kSlowHanging = 0.55f;
  constexpr float kSecondsBetweenTries = 0.25f;
  if (!victim.person || !victim.isFalling || isSwimmer || victim.sunkAt) return false;
  if (const auto* const sinking = victim.person->Object().Find<Sinking>()) return !sinking->IsOver();
  const Ragdoll& limbs = victim.person->npcModelCtrl->Limbs();
  if (!limbs.IsLimp() || limbs.muscles.IsSeated()) return false;
  secondsLimp += Time().Delta();
  const bool hasSunk = victim.HasSunk();
  const bool sits = hasSunk && SitsUp(*victim.person);
  const float shortest = sits ? kShortestSitting : hasSunk ? kShortestLimp : kShortestHanging;
  // Whoever still topples over does that best by himself: he would stop in the air, and begin anew from there.
  secondsSlow = limbs.Speed() > (hasSunk ? kSlow : kSlowHanging) ? 0 : secondsSlow + Time().Delta();
  if (secondsLimp < std::max(shortest, nextSinking) || secondsSlow < kShortestRest) return false;
  nextSinking = secondsLimp + kSecondsBetweenTries;
  return Tableau::LetSink(*victim.person, stand->AtRest());
}

// Or he would lie in another light after that.
void KillFall::LightHim() const {
  constexpr float kSeconds = 0.5f;
  if (!victim.person || victim.IsDriving()) return;
  const Vec3 place = victim.Hips();
  LastShot::LightUp(*victim.person, camera, place, stand->AtRest() - place, pace.SecondsFalling() / kSeconds);
}

bool KillFall::BeginLastShot() {
  if (!film.hasLastShot || !victim.person || victim.sunkAt) return false;
  // In a vehicle he lies as he has fallen.
  if (victim.person->CurVehicle() && !pace.HasLeftHisGround()) return false;
  // This film's own picture of him is wide enough.
  const std::vector<Ref<Renderer>> shown = PartsInPicture();
  const bool wasAdrift = victim.person->Object().Find<Adrift>();
  lastShot = LastShot::Of(*victim.person, camera, Tableau::Seen::Lying, /*mayBeWide=*/false);
  // Nothing may vanish before one's eyes.
  const bool isSameSet =
      std::ranges::all_of(shown, [](const Ref<Renderer>& part) { return part && part->IsEnabled(); });
  const bool isSamePlace = wasAdrift || !victim.person->Object().Find<Adrift>();
  if (lastShot && isSameSet && isSamePlace) lastShot->GlideFrom(lens.Position(), lens.Rotation(), lens.FieldOfView());
  if (lastShot && !lastShot->Film(0)) lastShot.reset();
  return HasLastShot();
}

std::vector<Ref<Renderer>> KillFall::PartsInPicture() const {
  constexpr float kFar = 30;  // metres
  std::vector<Ref<Renderer>> parts;
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return parts;
  for (Renderer* const part : mission->Object().FindAllBelow<Renderer>()) {
    const Vec3 place = camera.camera->WorldToViewportPoint(part->WorldBounds().Center());
    const bool isInside = place.x > 0 && place.x < 1 && place.y > 0 && place.y < 1;
    if (part->IsEnabled() && place.z > 0 && place.z < kFar && isInside) parts.emplace_back(part);
  }
  return parts;
}

void KillFall::LookForBody(bool isFirstLook) {
  // A film without a last picture of its own ends in this one, as long as it shows any of his head or chest.
  if (!film.hasLastShot && Vantage::ShareSeen(stand->AtRest(), victim.CloseUp()) > 0) return;
  if (stand->LookForBody(isFirstLook)) BeginAnew(stand->AtRest());
}

// After a cut.
void KillFall::BeginAnew(Vec3 place) {
  constexpr float kSameSide = 25;  // degrees round him: there one would see the others jump
  const Vec3 hips = victim.Hips();
  const bool isNewSide = Angle(Flat(lens.Position() - hips), Flat(place - hips)) > kSameSide;
  if (victim.person && isNewSide) Framing::ThinOutHeap(*victim.person, place);
  stand->CutTo(place);
  ClearTheSet();
  viewPoint = Framing::MiddleOf(victim.Whole(), place);
  lens.SetFieldOfView(lens.usualFieldOfView);
}

void KillFall::FilmHim(float pulledBack, float passed) {
  constexpr float kHeapRadius = 0.5f;
  constexpr float kReachOfHeap = 2.5f;
  constexpr float kShareOfPicture = 0.72f;
  constexpr float kShareOfLastPicture = 0.56f;  // with what he ends beside
  constexpr float kAirAboveFall = -0.3f;
  constexpr float kRaisingSpeed = 5;
  constexpr float kGazeSpeed = 32;      // how eagerly the camera follows the falling body, per second
  constexpr float kGazeSpeedNear = 36;  // and its wound, which would soon leave so near a picture
  constexpr float kWideningSpeed = 26;  // lest he leaves the picture
  constexpr float kLensOfStrike = 34;   // degrees
  constexpr float kLensSpeed = 2.4f;    // and draws near him again
  constexpr float kLensSpeedNear = 9;
  constexpr float kMostForCompany = 1.3f;  // he is still the largest

  const Vec3 place = stand->At(pulledBack);
  victim.FollowXRay(passed);
  const float dive = victim.Dive();
  KillVictim::Body subject = victim.Opened(victim.Whole(), secondsSinceHit);
  const std::size_t closeUp = victim.CloseUp().size();
  const Vec3 feet = subject.back().center;
  for (const Ref<NpcController>& other : heap) {
    const Vec3 hips = other ? other->animator->Bone(HumanBone::Hips)->Position() : Vec3::Zero;
    const bool isStillThere = other && !victim.sunkAt && Distance(hips, feet) < kReachOfHeap;
    if (isStillThere) subject.push_back({hips, kHeapRadius * pulledBack});
  }
  for (Framing::Ball& limb : std::span(subject).subspan(closeUp)) {
    limb.center = Lerp(subject[closeUp - 1].center, limb.center, pulledBack * (1 - SmoothStep(dive)));
  }

  viewPoint =
      Lerp(viewPoint, Framing::MiddleOf(subject, place), CatchUpShare(Lerp(kGazeSpeed, kGazeSpeedNear, dive), passed));
  const float usualShare = film.hasLastShot ? kShareOfPicture : kShareOfLastPicture;
  const float shareAtRest = film.shareAtRest > 0 ? film.shareAtRest : usualShare;
  const float share = Lerp(victim.ShareOfCloseUp(), shareAtRest, pulledBack * pulledBack * (1 - dive));
  const float needed =
      Framing::FieldOfViewFor(subject, place, Quat::LookRotation(viewPoint - place), lens.Aspect(), share);
  const float wanted = std::max(
      needed, std::max(std::min(LensForCompany(), kMostForCompany * needed), Lerp(kLensOfStrike, 0, pulledBack)) *
                  (1 - SmoothStep(dive)));
  const float lensSpeed = wanted > lens.FieldOfView() ? kWideningSpeed : Lerp(kLensSpeed, kLensSpeedNear, dive);
  const bool isHeld = !victim.xRay && pace.SecondsFalling() < FallPace::kSecondsOfHold;
  lens.SetFieldOfView(Lerp(lens.FieldOfView(), wanted, isHeld ? 0 : CatchUpShare(lensSpeed, passed)));

  // He ends below the middle, with the place where it happened above him. Of a swimmer too little would be left.
  lens.LookAt(place, viewPoint, film.rotCamCurve.Evaluate(progress), passed);
  const bool fallsFar = pace.HasLeftHisGround() && !victim.IsNearGround();  // and would leave the picture below
  airAbove = Lerp(airAbove, fallsFar ? kAirAboveFall : kAirAboveBody, CatchUpShare(kRaisingSpeed, passed));
  if (!isSwimmer) lens.Raise(airAbove * pulledBack * lens.FieldOfView() / 2);
  if (victim.person && victim.isFalling) {
    Framing::CloseSet(*camera.camera, victim.person->Object(), Framing::Since::Hit);
  }
}

// Whoever stands about him keeps his head, if the usual lens would leave it to him.
float KillFall::LensForCompany() const {
  constexpr float kShareOfPicture = 0.97f;
  constexpr float kLongest = 15;
  float degrees = kLongest;
  for (const Ref<NpcController>& other : company) {
    const SceneObject* const head = other ? other->BoneNode(HumanBone::Head) : nullptr;
    if (!head || camera.Object().ToLocal(head->Position()).z <= 0) continue;
    const Framing::Ball ball{head->Position() + Vec3::Up * KillVictim::kHeadAboveItsBone, KillVictim::kHeadRadius};
    const float needed =
        Framing::FieldOfViewFor({&ball, 1}, lens.Position(), lens.Rotation(), lens.Aspect(), kShareOfPicture);
    if (needed <= lens.usualFieldOfView) degrees = std::max(degrees, needed);
  }
  return degrees;
}
