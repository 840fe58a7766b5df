#include "game/player/cameras/CameraDeath.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/CatchUp.h"
#include "engine/physics/Ragdoll.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/effects/EffectManager.h"
#include "game/npc/Adrift.h"
#include "game/npc/Corpse.h"
#include "game/npc/KillMgr.h"
#include "game/npc/LaidBody.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcWounds.h"
#include "game/npc/props/PropBomb.h"
#include "game/npc/props/PropDrop2.h"
#include "game/npc/props/PropLoad.h"
#include "game/npc/vehicles/VehicleAttackTrigger.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraKill.h"
#include "game/player/cameras/PaleWorld.h"
#include "game/player/cameras/SceneryShapes.h"
#include "game/player/cameras/ShownThing.h"
#include "game/player/cameras/SoakClothes.h"
#include "game/player/cameras/Vantage.h"
#include "game/player/weapons/rockets/PlayerMissileCtrl.h"

namespace {

constexpr float kHalfBody = 0.6f;
constexpr float kLowHips = 0.75f;  // over the ground: the point above them
constexpr float kLookInterval = 0.5f;
constexpr float kStillWay = 0.15f;  // metres in that time
constexpr float kLongestStand = 1.5f;
constexpr float kShortestRoll = 0.4f;
constexpr float kLongestRoll = 1.1f;
constexpr float kLookIntervalForOthers = 0.1f;
constexpr float kLeastAtRest = 0.7f;  // of him, in the picture that stays
constexpr float kLensAtRest = 28;     // degrees, for the dead who lies still
constexpr float kLensOnHat = 15;
constexpr float kHalfHeightOnHim = 1.15f;  // metres
constexpr float kLensSpeedAtRest = 1;      // per second
constexpr float kHalfHeightOnThrown = 2;
constexpr float kLensSpeedOnThrown = 5;
constexpr float kTurnSpeedOnThrown = 25;
constexpr float kHighestDrop = 60;
constexpr float kLongestWayAlone = 3;  // metres on the ground before the camera comes along
constexpr float kShortFall = 1.2f;
constexpr float kDeepFall = 3;
constexpr float kChaseSpeed = 2.5f;  // how eagerly it follows, per second
constexpr float kTurnSpeed = 8;

// A picture has its subject below the middle and a horizon above him, with some depth between the two.
constexpr float kHeadroom = 0.18f;     // for each metre beyond the nearest from which all of him fits
constexpr float kMostHeadroom = 0.5f;  // of the picture's half height
constexpr float kWholeFigure = 3;
constexpr float kToFace = 0.28f;          // metres up, from so near that his legs are out of the picture
constexpr float kRoomForCaption = 0.11f;  // below, for each metre

// By a blast: he flies off faster than the camera follows.
bool IsThrown(const NpcController& person) {
  const HitType blow = person.CurHitType();
  return blow == HitType::Bomb || blow == HitType::NpcBomb;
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
  VehicleAttackTrigger::LoomsOver.Add(this, &CameraDeath::AwaitVehicle);
  PropDrop2::LoomsOver.Add(this, &CameraDeath::AwaitLoad);
  PlayerMissileCtrl::Launched.Add(this, &CameraDeath::FollowRocket);
}

void CameraDeath::OnLateFrame() {
  if (secondsSinceRocket) return FilmRocket();
  if (!deed.target || !IsLive()) return;
  const float dt = Time().Delta();
  secondsWatched += dt;
  if (lastShot && lastShot->Film(dt)) return;
  lastShot.reset();
  const bool isThrown = !isAtRest && deed.Person() && IsThrown(*deed.Person());
  if (!hasSunk) watched = Lerp(watched, deed.Place(), CatchUpShare(isThrown ? kTurnSpeedOnThrown : kTurnSpeed, dt));
  if (deed.manner == Manner::Saved || (isAtRest && IsHeadUnderLoadSeen())) ComeNearer(dt);
  const bool staysWithHim = deed.manner == Manner::Wreck || deed.manner == Manner::Saved;
  const float leash = isPlaceGiven ? kInfinity : staysWithHim ? 0 : kLongestWayAlone;
  // Who only drops to the ground doesn't draw it down behind a railing.
  const float height = Clamp(followed.y, watched.y - kShortFall, watched.y + kShortFall);
  followed = MoveTowards(watched, {followed.x, watched.y, followed.z}, leash);
  followed.y = height;
  offset = Quat::Euler(0, swing * dt, 0) * offset;
  const Vec3 here = Object().Position();
  const Vec3 next = Lerp(here, followed + offset, CatchUpShare(kChaseSpeed, dt));
  // It doesn't sink through an awning after who falls far.
  constexpr float kBeforeAwning = 0.6f;  // metres
  const bool isOpen = !hasLanding || Vantage::IsDrawnFree(here, next + Normalize(next - here) * kBeforeAwning);
  if (isOpen && Vantage::HasRoom(next)) Object().SetPosition(next);
  // Rather than glide past an awning, it cuts to where it goes.
  const Vec3 goal = followed + offset;
  if (hasLanding && !isAtRest && !FilmStar{watched, ownRoom}.IsInSight(Object().Position()) &&
      FilmStar{watched, ownRoom}.IsInSight(goal)) {
    Object().SetPosition(goal);
  }
  nextLook -= dt;
  if (nextLook <= 0) {
    nextLook = kLookInterval;
    ShowThroughCover();
    const float seen = Star().ShareInSight(Object().Position());
    const bool isStill = Distance(std::exchange(lastWatched, watched), watched) < kStillWay;
    // Who has just been struck still stands.
    constexpr float kSecondsAfterOthers = 0.45f;
    if (DoOthersFall()) awaitsOthersUntil = secondsWatched + kSecondsAfterOthers;
    const bool awaitsOthers = secondsWatched < awaitsOthersUntil;
    if (awaitsOthers) nextLook = kLookIntervalForOthers;
    const bool mayYetFall = awaitsOthers || (deed.IsBodyInOpen() && secondsDown == 0 && secondsWatched < kLongestStand);
    const bool comesToRest = !isAtRest && isStill && !mayYetFall;
    isAtRest = isAtRest || comesToRest;
    if (!hasLanding && deed.manner != Manner::Buried) LookForLanding();
    const bool isTold = deed.manner == Manner::Buried || hasSunk;
    if (!isTold && (seen == 0 || (comesToRest && seen < kLeastAtRest))) TakePlace(offset);
    if (!awaitsOthers && BeginLastShot(comesToRest)) return;
    constexpr float kSecondsOfWreck = 3;  // then it only burns
    const bool isWreckTold = deed.manner == Manner::Wreck && !deed.isLoss && secondsWatched > kSecondsOfWreck;
    if (NpcController* const witness = isWreckTold && !VictimOfFire() ? NamedWitness() : nullptr) {
      return TurnTo(*witness);
    }
    if (comesToRest && !hasSunk) LookForFace();
    // A post may come between the two, or he may have been thrown.
    if (Star().ShareInSight(PlaceAfter(2 * kLookInterval)) < 1) swing = 0;
  }
  LookAtTarget();
  constexpr float kSecondsUntilPrinted = 2;
  if (!deed.isLoss) LastShot::Print(*this, watched, secondsWatched / kSecondsUntilPrinted);

  const auto* const person = deed.Person();
  const bool isToldByHim = deed.manner != Manner::Buried && deed.IsBodyInOpen();
  if (isAtRest && !isPlaceGiven && (isToldByHim || deed.manner == Manner::Wreck)) {
    // Of who has sunk only a hat is left. Who burns or boils where he sat is no larger than what he sat in.
    const float metres = Distance(Object().Position(), watched);
    const float onHim = 2 * Degrees(std::atan(kHalfHeightOnHim / metres));
    const float lens = hasSunk ? kLensOnHat : isToldByHim ? std::min(onHim, kLensAtRest) : kLensAtRest;
    SetFieldOfView(Lerp(FieldOfView(), lens, CatchUpShare(kLensSpeedAtRest, dt)));
  }
  if (isThrown) {
    const float onHim = 2 * Degrees(std::atan(kHalfHeightOnThrown / Distance(Object().Position(), watched)));
    SetFieldOfView(std::min(FieldOfView(), Lerp(FieldOfView(), onHim, CatchUpShare(kLensSpeedOnThrown, dt))));
  }
  if (!hasSunk && person) hasSunk = Corpse::SplashIfSunk(*person).has_value();
  const bool isDown = IsDown();
  secondsDown = isDown ? secondsDown + dt : 0;
  if (HasSettled() && !std::exchange(hasSettled, true)) nextLook = 0;
}

bool CameraDeath::IsDown() const {
  return deed.IsBodyInOpen() && Vantage::Obstacle(watched, -Vec3::Up, kLowHips, LayerMask::Of({Layer_Scene}));
}

// One has seen how he has come to lie there.
bool CameraDeath::HasSettled() const {
  constexpr float kSlow = 0.5f;   // metres a second
  constexpr float kLevel = 0.2f;  // metres, of his chest over his hips
  const auto* const person = deed.Person();
  if (secondsDown < kShortestRoll || !person) return false;
  const auto height = [&](HumanBone bone) { return person->animator->Bone(bone)->Position().y; };
  return person->npcModelCtrl->Limbs().Speed() < kSlow && height(HumanBone::Chest) - height(HumanBone::Hips) < kLevel;
}

// To who is saved, until one sees the relief in his face, or to who lies under a load.
void CameraDeath::ComeNearer(float seconds) {
  constexpr float kNearest = 1.7f;        // metres
  constexpr float kNearestToAll = 2.7f;   // those who rejoice with him stay in the picture
  constexpr float kNearestToSign = 3.2f;  // and so does what the mission names behind him
  constexpr float kNearestToLoad = 5;     // and what it says
  constexpr float kShareOfLoad = 0.55f;   // of its length
  constexpr float kSlowest = 0.35f;       // metres a second
  constexpr float kShareOfWay = 0.7f;     // a second
  const float metres = Length(offset);
  if (deed.Backdrop()) swing = 0;  // he would come before it
  if (IsBackdropAtUpperEdge()) return;
  const float nearest = deed.manner == Manner::Buried ? std::max(kNearestToLoad, kShareOfLoad * sizeOfLoad)
                        : deed.Backdrop()             ? kNearestToSign
                        : deed.HasFriendsAbout()      ? kNearestToAll
                                                      : kNearest;
  const float speed = std::max(kShareOfWay * (metres - nearest), kSlowest);
  if (metres > nearest) offset = offset * (std::max(metres - speed * seconds, nearest) / metres);
}

bool CameraDeath::IsHeadUnderLoadSeen() const {
  const auto* const person = deed.manner == Manner::Buried ? deed.Person() : nullptr;
  const SceneObject* const head = person ? person->BoneNode(HumanBone::Head) : nullptr;
  return head && Vantage::IsFree(Object().Position(), head->Position());
}

// One step nearer, and a sign up there would be cut off.
bool CameraDeath::IsBackdropAtUpperEdge() const {
  constexpr float kLow = 0.96f;  // of the picture's height
  constexpr float kHigh = 1.03f;
  const SceneObject* const backdrop = deed.Backdrop();
  if (!backdrop) return false;
  const Bounds box = ShownThing::BoundsOf(*backdrop);
  return std::ranges::any_of(std::array{box.min, box.max, Vec3{box.min.x, 0, box.max.z}, Vec3{box.max.x, 0, box.min.z}},
                             [&](Vec3 corner) {
                               const Vec3 seen = camera->WorldToViewportPoint({corner.x, box.max.y, corner.z});
                               return seen.z > 0 && seen.y > kLow && seen.y < kHigh;
                             });
}

// One sees the blast first. Who rolls on for long is cut short.
bool CameraDeath::BeginLastShot(bool comesToRest) {
  constexpr float kSecondsOfBlast = 1;  // then there is only smoke, and the wreck comes near the lens
  if (!hasLastShot || deed.isLoss || hasSunk) return false;
  const bool isThrown = IsWagonThrown();
  const bool isBlastSeen = secondsWatched > kSecondsOfBlast;
  // A wreck may yet roll over who lies beside it.
  const bool mayRoll = fire && fire->Find<VehicleController>();
  if (NpcController* const victim = isBlastSeen || mayRoll ? VictimOfFire() : nullptr) {
    if (isThrown || !isBlastSeen) return false;
    lastShot = LastShot::ClearOf(*fire, *victim, *this);
    fire = nullptr;
  } else if (const bool lies = comesToRest || HasSettled();
             deed.IsBodyInOpen() && (lies || secondsDown > kLongestRoll)) {
    lastShot = LastShot::Of(*deed.Person(), *this, lies ? Tableau::Seen::Lying : Tableau::Seen::Falling,
                            /*mayBeWide=*/comesToRest);
    // In another picture he needn't come to rest before one's eyes.
    const bool isLimp = deed.Person()->npcModelCtrl->Limbs().IsLimp() && !deed.Person()->Object().Find<Adrift>();
    if (lastShot && lies && isLimp) LaidBody::HoldStill(*deed.Person());
  }
  if (!lastShot || !lastShot->Film(0)) return false;
  ShowBlood();
  return true;
}

// Whoever tipped over an edge may have begun to bleed up there.
void CameraDeath::ShowBlood() {
  auto* const person = deed.Person();
  if (person && NpcWounds::BleedsFromHead(*person) && KillMgr::ShowsBlood()) person->BleedHere();
}

void CameraDeath::WoundWhomOthersShot() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission || !KillMgr::CheckBloodEffect()) return;
  for (const NpcController* const person : mission->Object().FindAllBelow<NpcController>()) {
    if (!person->IsAlive() && person->CurHitType() == HitType::Npc) StartRoutine(SoakClothes(*person));
  }
}

// Whom the same deed has brought down would be in mid-air in one picture, and gone in the next.
bool CameraDeath::DoOthersFall() const {
  constexpr float kLongest = 1.6f;
  constexpr float kSlow = 0.8f;  // metres a second
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission || fire || deed.isLoss || !deed.IsBodyInOpen() || secondsDown == 0 || secondsDown > kLongest)
    return false;
  return std::ranges::any_of(mission->Object().FindAllBelow<NpcController>(), [&](const NpcController* other) {
    if (other == deed.Person() || other->IsAlive() || other->CurVehicle() || !other->animator) return false;
    const Vec3 hips = other->animator->Bone(HumanBone::Hips)->Position();
    const Vec3 seen = camera->WorldToViewportPoint(hips);
    const bool isInPicture = seen.z > 0 && seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1;
    const Ragdoll& limbs = other->npcModelCtrl->Limbs();
    const bool isMoving = limbs.IsLimp() && limbs.Speed() > kSlow;
    return isInPicture && (isMoving || !Vantage::Obstacle(hips, -Vec3::Up, kLowHips, LayerMask::Of({Layer_Scene})));
  });
}

void CameraDeath::LookForFace() {
  if (deed.manner == Manner::Buried || !deed.IsBodyInOpen()) return;
  const auto& person = *deed.Person();
  if (Vantage::IsFaceTurnedTo(Object().Position(), person)) return;
  FilmStar star = Star();
  star.gaze = Vantage::GazeOf(person);
  const Vec3 better = star.OffsetWithFreeSight(offset);
  if (better != Vec3::Zero && Vantage::IsFaceTurnedTo(watched + better, person)) TakePlace(better);
}

// Who falls far would be hidden by awnings and crowns as he lands: on the way down, the camera glides to where he
// isn't.
void CameraDeath::LookForLanding() {
  const auto ground = Vantage::Obstacle(watched, -Vec3::Up, kHighestDrop, LayerMask::Of({Layer_Scene}));
  hasLanding = deed.placeAtFirst.y - watched.y > kDeepFall && ground;
  if (!hasLanding) return;
  const Vec3 landing = watched - Vec3::Up * (*ground - WatchedDeed::kAboveHips);
  ShapeSceneryAround(landing, Length(offset));
  // From the side from which one has seen him fall.
  FilmStar star{landing, ownRoom, deed.State()};
  star.worthOfBackdrop = 0;
  star.gaze = Normalize(Flat(offset));
  const Vec3 better = star.OffsetWithFreeSight(offset);
  if (better == Vec3::Zero) return;
  offset = better;
  swing = 0;
}

void CameraDeath::LookAtTarget() {
  // A blast needs its own room above, and a photograph has its subject in the middle.
  // Whose head sticks out from under a load has it towards the lens.
  const bool isLow = deed.Person() && deed.manner != Manner::AsPhotographed && deed.manner != Manner::Buried;
  if (deed.manner == Manner::Shattered) return Object().LookAt(watched);
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (isPlaceGiven && mission && mission->backdrop) {  // what runs over him, too
    constexpr float kShareOfWay = 0.42f;
    const Vec3 other = mission->backdrop->Position() + Vec3::Up * WatchedDeed::kAboveHips;
    return Object().LookAt(Lerp(watched, other, kShareOfWay));
  }
  const float metres = Distance(Object().Position(), watched);
  const float towardsFace = deed.manner == Manner::Saved ? kToFace * Clamp01(kWholeFigure - metres) : 0;
  // Far off, and once the lens has closed in on him, he would slide out of the picture.
  const float highest = kMostHeadroom * metres * std::tan(Radians(FieldOfView() / 2));
  const float above = isLow ? std::min(kHeadroom * std::max(metres - kWholeFigure, 0.0f), highest) + towardsFace : 0;
  Object().LookAt(watched + Vec3::Up * (above - (deed.isLoss ? kRoomForCaption * metres : 0)));
}

void CameraDeath::SetTarget(SceneObject* target, Manner manner, Importance importance) {
  const std::int64_t frame = Time().FrameCount();
  if (importance == Importance::Named) {
    frameOfNamed = frame;
  } else if (frameOfNamed == frame) {
    return;
  }
  deed.target = target;
  deed.manner = manner;
  const auto* const vehicle = target->Find<VehicleController>();
  if ((vehicle && !vehicle->IsAlive()) || target->Find<PropBomb>()) fire = target;
  deed.placeAtFirst = target->Position();
}

void CameraDeath::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  if (oldState != MissionState::Sniping || curState != MissionState::DeathCam) return;
  const Ref<CameraKill> film = CameraKill::Instance;
  hasRocketWon = secondsSinceRocket && deed.burst && deed.target;
  const bool isYetShown = hasRocketWon || (deed.target && film && film->ShowDeed(deed, [this] { Watch(); }));
  if (!isYetShown) Watch();
  if (MissionCtrl* const mission = MissionCtrl::Current()) mission->SetCurMissionState(MissionState::Pass);
}

bool CameraDeath::CanWatch(SceneObject& target, Manner manner) {
  deed.isLoss = true;
  SetTarget(&target, manner);
  watched = deed.Place();
  const Vec3 wish = Wish();
  ShapeSceneryAround(watched, Length(wish));
  return FindOffset(wish);
}

bool CameraDeath::WatchFall(NpcController& victim) {
  SetTarget(&victim.Object(), Manner::AsItHappens);
  if (const Ref<PlayerController> player = PlayerController::Instance) {
    Object().SetPosition(player->playerCamera->Object().Position());
  }
  lastShot = LastShot::Of(victim, *this, Tableau::Seen::Falling, /*mayBeWide=*/false);
  if (lastShot && lastShot->Film(0)) {
    EffectManager::Instance().ShowBubbles(false);
    SetLive(true);
    return true;
  }
  lastShot.reset();
  if (!CanWatch(victim.Object())) return false;
  deed.isLoss = false;
  Watch();
  return true;
}

void CameraDeath::WatchLoss() {
  deed.isLoss = true;
  Watch();
  if (!IsLive()) return;
  VehicleController* const vehicle = deed.Vehicle();
  colours = PaleTheWorld(*camera, vehicle ? &vehicle->Object() : deed.target.Get());
  ShowThroughCover();
}

void CameraDeath::ShowThroughCover() {
  constexpr float kOwnRoom = 0.35f;
  const auto* const person = deed.Person();
  const SceneObject* const trunk = person ? person->BoneNode(HumanBone::Spine) : nullptr;
  if (!colours || !trunk || person->CurVehicle()) return;
  const Vec3 eye = Object().Position();
  const Vec3 place = trunk->Position();
  const Vec3 way = Normalize(place - eye);
  const float length = Distance(place, eye) - kOwnRoom;
  // He would seem to lie on whoever stands before him.
  constexpr float kBeyond = 0.7f;  // or those right beside him would stay
  const Framing::Ball behind{place + way * kBeyond};
  if (Vantage::Obstacle(eye, way, length, FilmStar::kPeople)) Framing::ClearSight(eye, {&behind, 1}, *deed.target);
  const bool isCovered =
      !Water::Covers(place) && (!Vantage::IsDrawnFree(eye, place) ||
                                Vantage::Obstacle(eye, way, length, FilmStar::kWalls | LayerMask::Of({Layer_Prop})));
  colours->clear = isCovered ? CameraClear::Depth : CameraClear::Nothing;
}

void CameraDeath::Watch() {
  if (!deed.target) return;
  LeaveRocket();
  watched = deed.Place();
  lastWatched = watched + Vec3::Up * kHighestDrop;
  const Vec3 wish = Wish();
  ShapeSceneryAround(watched, Length(wish));
  const std::optional<Vec3> eye = CameraKill::Instance ? CameraKill::Instance->HandOver() : std::nullopt;
  const bool isThere = std::exchange(isAwaiting, false);
  if (isThere) Time().Release(*this);
  // What comes down on him would hide him, so that is seen from another side.
  if (isThere && isPlaceGiven) {
    followed = watched;
    offset = Object().Position() - watched;
  } else if (isThere && deed.manner != Manner::Buried) {
    TakePlace(Object().Position() - watched);
  } else if (hasRocketWon && Star().ShareInSight(Object().Position()) > 0) {
    // And nearer, to him.
    constexpr float kShareOfWay = 0.3f;
    followed = watched;
    offset = Object().Position() - watched;
    if (Vantage::HasRoom(watched + offset * kShareOfWay)) offset = offset * kShareOfWay;
  } else if (!GoOnFrom(eye, wish) && !(beginsNear && BeginNear(eye, wish))) {
    TakePlace(wish);
  }
  LookAtTarget();
  if (PropLoad* const load = deed.manner == Manner::Buried ? deed.Load(watched) : nullptr) {
    load->filmedFrom = Object().Position();
    sizeOfLoad = WatchedDeed::SizeOf(load->Object());
  }
  EffectManager::Instance().ShowBubbles(false);
  SetLive(true);
  WoundWhomOthersShot();
  secondsWatched = 0;
  // Whoever has died some time before it came to this lies there already: his last picture follows at once, or one more
  // would flash up before it.
  constexpr float kDownBefore = 0.15f;
  if (!deed.isLoss && IsDown()) {
    lastWatched = watched;
    secondsDown = kDownBefore;
    nextLook = deed.manner == Manner::Buried ? kDownBefore : 0;  // his load has yet to land
  }
  std::vector<Framing::Ball> subject{{watched}};
  if (deed.State() == FilmStar::State::Falls) {
    const Vec3 lying = FilmStar::OnGroundBelow(watched);
    const Vec3 aside = Normalize(Cross(Vec3::Up, watched - Object().Position())) * kHalfBody;
    subject.insert(subject.end(), {{lying}, {lying + aside}, {lying - aside}});
  } else if (deed.manner == Manner::AsPhotographed) {
    // Nobody should walk into it, either.
    const Vec3 aside = Normalize(Cross(Vec3::Up, watched - Object().Position()));
    for (const float metres : {-2.0f, -1.0f, 1.0f, 2.0f}) subject.push_back({watched + aside * metres});
  }
  if (deed.manner != Manner::Wreck) Framing::ClearSight(Object().Position(), subject, *deed.target);
  if (deed.manner == Manner::Saved) Tableau::LayOutOthers(*deed.target, Object().Position());

  if (deed.manner == Manner::Shattered) StartRoutine(ShowBurst(eye.has_value()));
  if (deed.manner >= Manner::AsItHappens) return;
  Time().Slow(*this, timeScale);
  After(Wait::Frames(frame), [this] { Time().Release(*this); });
}
