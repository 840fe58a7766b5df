#include "game/player/cameras/CameraKill.h"

#include <algorithm>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/base/CatchUp.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/input/InputState.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"
#include "game/core/AudioManager.h"
#include "game/core/GameMode.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/notifications/KillShow.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/mission/MissionCtrl.h"
#include "game/npc/Face.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/Slump.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/SceneryShapes.h"
#include "game/player/cameras/XRayEnding.h"
#include "game/player/effects/EffectManager.h"
#include "game/player/effects/PostEffect_RadialBlur.h"
#include "game/player/weapons/HitInfo.h"
#include "game/player/weapons/WeaponController.h"

namespace {

constexpr const char* kHushSound = "Audios/world/hush";
constexpr float kBarrelProgress = 0.1f;
constexpr float kPullBackProgress = 0.1f;
constexpr float kSpinFramesPerSecond = 60;
constexpr float kPullBackPaceInSlowMotion = 0.2f;
// The world is soon back at its own pace, but not before one has seen the bullet strike. Under the X-ray one has.
constexpr float kPaceAtStrike = 0.15f;
constexpr float kSecondsToFullPace = 0.7f;  // or he would seem to stand there dead
constexpr float kSecondsUntilFallen = 0.9f;
constexpr float kSecondsBetweenLooks = 0.2f;
constexpr float kLeastSeen = 0.8f;       // of the body, as it has fallen
constexpr float kLeastSeenLater = 0.4f;  // one more cut must be worth it
constexpr float kWorthOfCut = 0.3f;
constexpr float kLongestShot = 1.4f;  // of the usual distance
constexpr int kWholeLikeness = 3;
constexpr float kRoomForCompany = 1.4f;  // by the usual distance at the end
constexpr float kReachOfFilm = 9;        // metres from the victim
constexpr float kLeashWhenDown = 0.4f;
constexpr float kFarthestWall = 100;
constexpr float kThicknessOfBody = 0.2f;
constexpr float kLevelUntil = 0.5f;   // progress
constexpr float kSinking = 0.4f;      // of the bullet's height above its goal
constexpr float kFallingBack = 1.8f;  // by that, to keep both in the picture
constexpr float kDrift = 4;           // degrees a second
constexpr float kDriftStart = 1.5f;
constexpr float kDriftLookAhead = 1.5f;  // seconds
constexpr float kDriftSeconds = 3;

// His camera has made way for a flight that doesn't come.
void KeepSnipersView() {
  const Ref<PlayerController> player = PlayerController::Instance;
  if (player && player->playerCamera && !CameraBase::LiveStandIn()) player->playerCamera->SetEnabled(true);
}

}  // namespace

void CameraKill::OnCreate() {
  CameraBase::OnCreate();
  SetLive(false);
  SetCameraDepth(CameraDepth::kKill);
}

void CameraKill::OnStart() {
  Instance = this;
  InitPicture();
  // Later than the mission's other listeners, so that they hear of KillCam before they hear of a pass without a flight.
  EngineNotifications::MissionStateChanged.Add(this, &CameraKill::MissionStateChangedCallback);
}

void CameraKill::OnFrame() {
  if (stage == Stage::Idle) return;
  const float seconds = Time().Scale() > 0 ? Time().RealDelta() * pace : 0;
  if (stage == Stage::Flight) {
    Fly(seconds);
  } else {
    BackAway(seconds);
    FlyOn(seconds);
  }
  DoBlur();
  DoBSC();
  KeepEffectsAtPace();
}

void CameraKill::OnDestroy() { Destroy(bulletTrans); }

// ---- The start

// Only now one knows how far the shot goes, and whom it strikes.
void CameraKill::ChooseFilm(const HitInfo& hit, Vec3 eye) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  const auto* const bone = dynamic_cast<NpcCollider*>(hit.hitAble.Get());
  if (!mission || !bone || !bone->GetNpcCtrl()) return;
  std::string& last = KillMgr::Instance().lastFilm;
  const KillFilm* const film = For(*bone->GetNpcCtrl(), hit.point - eye, mission->lstCamKill, last);
  if (film) static_cast<KillFilm&>(*this) = *film;
  last = order;
}

void CameraKill::BeginFilm() {
  const auto replace = [](float& setting, float own) {
    if (own > 0) setting = own;
  };
  KillMgr& settings = KillMgr::Instance();
  replace(settings.thresholdDis, thresholdDis);
  replace(settings.bulletSpeed_ThresholdON_During, bulletSpeed_ThresholdON_During);
  replace(settings.bulletSpeed_ThresholdON_Later, bulletSpeed_ThresholdON_Later);
  replace(settings.thresholdONSpeed, thresholdONSpeed);
  replace(settings.thresholdOFFSpeed, thresholdOFFSpeed);
  replace(settings.animSpeed_Hited, animSpeed_Hited);
  replace(settings.animSpeed_Head, animSpeed_Head);
  replace(settings.animProgress_Head, animProgress_Head);
  if (!blurCurve.Keys().empty()) settings.blurCurve = blurCurve;
  radialBlur->blurRadius = blurRadius;
}

void CameraKill::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  if (oldState == MissionState::Sniping && curState == MissionState::KillCam) ShowCamera();
}

void CameraKill::ShowCamera() {
  const Ref<PlayerController> player = PlayerController::Instance;
  if (pace == 0 || !player || !player->weaponCtrl || !player->playerCamera) return Show(nullptr, {}, {});

  const WeaponController& gun = *player->weaponCtrl;
  const SceneObject& muzzle = gun.bulletBornPoint ? *gun.bulletBornPoint : gun.Object();
  const std::shared_ptr<HitInfo> hit = gun.GetLastNpcHitInfo();
  const Vec3 eye = player->playerCamera->Object().Position();
  if (hit) ChooseFilm(*hit, eye);
  Show(hit, eye, muzzle.Position());
  if (stage != Stage::Flight) return;
  for (NpcController* const victim : gun.LastVictims()) victim->SetViewEffectVisable(false);
  ClearTheWay();
  ShrinkFlash();
}

// Where he was not dead at once, the shot had its usual flash: so near, it would cover half the valley.
void CameraKill::ShrinkFlash() {
  constexpr std::string_view kSlowFlashEffect = "165";
  constexpr float kReach = 1.5f;
  bool hasFlashed = false;
  for (const Ref<ParticleSystem>& stream : earlierEffects) {
    if (!stream || Distance(stream->Object().Position(), route->At(0)) > kReach) continue;
    stream->Clear();
    hasFlashed = true;
  }
  if (!hasFlashed) return;
  EffectManager::Instance().PlayEffect(kSlowFlashEffect, nullptr, route->At(0), bulletTrans->Angles(), 1, 1);
}

void CameraKill::Show(std::shared_ptr<HitInfo> hit, Vec3 eye, Vec3 muzzle) {
  const auto* const bone = hit ? dynamic_cast<NpcCollider*>(hit->hitAble.Get()) : nullptr;
  if (stage != Stage::Idle || !bone || !bone->GetNpcCtrl() || !hit->hitPoint || !bulletTrans) {
    KeepSnipersView();
    // An opponent begins to wait for the kill show only after he has set KillCam.
    if (!CurrentMode().rules.killCamEndsMission) return void(After(Wait::NextFrame(), [this] { ChanagePass(); }));
    return ChanagePass();
  }

  hitInfo = std::move(hit);
  npcHited = bone->GetNpcCtrl();
  if (!KillMgr::CheckXRayArea(*hitInfo)) FindWayThroughLimb();

  fleshWound = hitInfo->hitPoint;
  if (SceneObject* const organ = KillMgr::CheckBloodEffect() ? bone->CreateHitPoint_KuLou(*hitInfo) : nullptr) {
    hitInfo->hitPoint = organ;
    xRay = &Object().Add<XRayEnding>();
    xRay->Init(*npcHited, KillMgr::GetHitArea(*hitInfo));
  }

  route.emplace(BulletRoute::Points{
      .muzzle = muzzle, .eye = eye, .hit = fleshWound->Position(), .goal = hitInfo->hitPoint->Position()});
  const auto authored = [this](float progress) {
    return Vec3{offsetXCamCurve.Evaluate(progress), offsetYCamCurve.Evaluate(progress),
                offsetZCamCurve.Evaluate(progress)};
  };
  // Most shots go down. From behind such a bullet one would see nothing but the street: the camera stays level with it.
  // Then it sinks towards the height of the victim, who stands before the town and not before the pavement.
  const auto levelled = [this, authored, slope = route->Direction().y](float progress) {
    const Vec3 offset = authored(progress);
    const float nearness = SmoothStep(InverseLerp(kLevelUntil, kFramedFrom, progress));
    const float sunk = std::max(-slope, 0.0f) * kSinking * route->MetresLeft(progress) * nearness;
    return offset - Vec3::Up * (std::min(offset.z, 0.0f) * slope * (1 - nearness)) - Vec3{0, 1, kFallingBack} * sunk;
  };
  const auto offsets = [levelled, scale = CloseUpScale(Length(authored(1)))](float progress) {
    return levelled(progress) * Lerp(1, scale, SmoothStep(InverseLerp(kFramedFrom, 1, progress)));
  };
  ShapeSceneryAround(route->At(1), kReachOfFilm);
  // What else he has about him, like the trolley that he pushes, may hide him.
  DrawOn(Layer_Display, *npcHited);
  npcHited->SetViewEffectVisable(false);  // it would lie sharply over the blur
  track.emplace(*route, offsets, CameraTrack::Victim{CloseUp(), *npcHited},
                CameraTrack::Cut{.at = cutAt,
                                 .turn = cutTurn,
                                 .orbit = cutOrbit,
                                 .victimUntil = victimUntil,
                                 .waysideFrom = waysideFrom,
                                 .waysideUntil = waysideUntil});
  ChooseBelongings();
  StartCam();
}

// A bullet that strikes an arm may go on into the chest.
void CameraKill::FindWayThroughLimb() {
  constexpr LayerMask kPeople = LayerMask::Of({Layer_Npc, Layer_Dead, Layer_Display});
  constexpr float kThroughBody = 0.7f;  // metres
  constexpr float kStep = 0.1f;
  constexpr float kMargin = 0.08f;
  const Vec3 direction = Normalize(hitInfo->direction);
  for (float metres = kStep; metres < kThroughBody; metres += kStep) {
    std::vector<Ref<Collider>> touched;
    Physics().SphereAll(hitInfo->point + direction * metres, kMargin, kPeople, touched);
    for (const Ref<Collider>& body : touched) {
      const auto* const part = body->Object().Find<NpcCollider>();
      if (!part || part->GetNpcCtrl() != npcHited.Get()) continue;
      HitInfo onward = *hitInfo;
      onward.hitPos = part->GetHitPos();
      if (!KillMgr::CheckXRayArea(onward)) continue;
      hitInfo = std::make_shared<HitInfo>(onward);
      return;
    }
  }
}

void CameraKill::StartCam() {
  stage = Stage::Flight;
  BeginFilm();
  for (ParticleSystem* const stream : EffectManager::Instance().CurStreams()) earlierEffects.emplace_back(stream);
  isSlowMotion = true;
  Time().Slow(*this, KillMgr::kSlowMotion);
  SetVictimSpeed(0);

  SetLive(true);
  camera->cullingMask = camera->cullingMask | LayerMask::Of({Layer_Display});
  cameraAssist->SetEnabled(true);
  bulletTrans->SetRotation(route->Axes());
  bulletTrans->SetActive(true);
  Jolt(shakeShoot);
  AudioManager::Instance().PlaySound(GameSound::BulletFly);
  Fly(0);
}

// ---- The flight

void CameraKill::Fly(float seconds) {
  timerTotal += seconds * FlightPace(seconds);
  const float before = std::exchange(process, std::min(timeScaleCurve.Evaluate(timerTotal), 1.0f));

  const Vec3 inBarrel = offsetBullet * Clamp01(-process / kBarrelProgress);
  bulletTrans->SetPosition(route->At(process) + route->Axes() * inBarrel);
  if (SceneObject* const model = bulletTrans->Child(0); model && process > 0) {
    model->Turn(Quat::AngleAxis(bulletRotSpeed * kSpinFramesPerSecond * (process - before), -Vec3::Forward));
  }
  if (process > 0 && !bulletTrailEffect) PlayTrail();

  if (route->MetresLeft(process) >= hoverDis) cameraProcess = process;
  FilmFlight(seconds);
  ChooseForeground();
  GrowBullet();

  if (process >= 1) Strike();
}

// Before an X-ray ending the bullet all but stops, until the flesh has opened. Whoever taps wants to see it strike.
float CameraKill::FlightPace(float seconds) {
  constexpr float kHurry = 6;
  constexpr float kEarliestTap = 0.4f;  // seconds: the one before it has fired
  secondsFlown += seconds;
  if (secondsFlown > kEarliestTap && Input().IsTapped()) isHurried = true;
  if (track->IsPassedBy(process)) return isHurried ? kHurry : PassingPace(seconds);
  const KillMgr& settings = KillMgr::Instance();
  if (!xRay || route->MetresLeft(process) > settings.thresholdDis) return isHurried ? kHurry : 1;
  if (xRay->CurStep() == XRayEnding::Step::Waiting) {
    AudioManager::Instance().PlaySound2D(Resources().Load<AudioClip>(kHushSound));
    xRay->Open();
    ShowBulletThroughBody();
  }
  const bool isOpening = xRay->CurStep() == XRayEnding::Step::Opening;
  return isOpening ? settings.bulletSpeed_ThresholdON_During : settings.bulletSpeed_ThresholdON_Later;
}

// The nearer the bullet is to the waiting lens, the slower, at whatever range: it shoots up, and all but hangs there.
float CameraKill::PassingPace(float seconds) const {
  constexpr float kSlowest = 1.2f;    // metres a second
  constexpr float kFasterBefore = 7;  // for each metre from the lens
  constexpr float kFasterAfter = 16;
  constexpr float kGone = 2;  // metres behind it
  const float ahead = Dot(bulletTrans->Position() - track->At(process), route->Direction());
  if (ahead > kGone) return 1;
  const float allowed = (kSlowest + std::max(-kFasterBefore * ahead, kFasterAfter * ahead)) * seconds;
  const float step = route->MetresLeft(process) - route->MetresLeft(timeScaleCurve.Evaluate(timerTotal + seconds));
  return step > allowed ? allowed / step : 1;
}

void CameraKill::Strike() {
  stage = Stage::Aftermath;
  const Vec3 goal = route->At(1);
  killPoint = Object().Position();
  if (npcHited) {
    hipsFollowed = npcHited->animator->Bone(HumanBone::Hips)->Position();
    isSwimmer = Framing::AboveWater(hipsFollowed) != hipsFollowed;
  }
  if (IsDriving()) leash = kLeashWhenDown;
  FindOthers();
  if (!company.empty()) pullDis *= kRoomForCompany;
  restPoint = PlaceToWatchFall();
  const auto wall = Physics().RayNearest({goal, route->Direction()}, kFarthestWall, LayerMask::Of({Layer_Scene}));
  bulletRoom = wall ? wall->distance : kFarthestWall;

  PlayImpact();
  Jolt(shakeHit);
  if (npcHited && npcHited->npcModelCtrl) npcHited->npcModelCtrl->Object().FindOrAdd<Face>().Gasp();
  if (KillMgr::CheckBloodEffect()) StartRoutine(SoakClothes());
  ReturnToPace(0);
  ChanagePass();
  ClearTheSet();
  if (xRay) xRay->Burst(route->Direction(), Normalize(goal - killPoint));
}

void CameraKill::ChanagePass() {
  if (!CurrentMode().rules.killCamEndsMission) {
    EngineNotifications::RaiseKill(false);
  } else if (MissionCtrl* const mission = MissionCtrl::Current()) {
    mission->SetCurMissionState(MissionState::Pass);
  }
}

// ---- After the impact

void CameraKill::BackAway(float seconds) {
  if (LeaveToWreck()) return;
  constexpr float kSeenThrough = 0.45f;  // seconds: the bullet has left him
  if (xRay && timerAfterHit > kSeenThrough && Input().IsTapped()) xRay->Close();
  const bool isFrozen = IsFrozen();
  if (!isFrozen) timerAfterSlowMotion += Time().Delta();
  if (timerAfterSlowMotion >= screenBackDuration) ResetCameraCullMask();
  timerTotal += isFrozen ? seconds * kPullBackPaceInSlowMotion : Time().Delta();
  if (isSlowMotion) ReturnToPace(seconds);

  process = std::max(timeScaleCurve.Evaluate(timerTotal), 1.0f);
  if (lastShot && !lastShot->Film(seconds)) EndLastShot();
  if (lastShot) return;
  if (!hasGoneDown && IsGoingDown()) {
    hasGoneDown = true;
    if (BeginLastShot(Tableau::Seen::Falling)) return;
  }
  const float pulledBack = Clamp01((process - 1) / kPullBackProgress);
  const bool hasBackedAway = pulledBack > 0.999f;
  if (timerAfterSlowMotion >= kSecondsUntilFallen + nextLook && (nextLook > 0 || HasComeToRest())) {
    if (nextLook == 0 && BeginLastShot(Tableau::Seen::Lying)) return;
    LookForBody();
    if (nextLook == 0 && npcHited && !sunkAt) {
      // From now on, whatever takes him away takes the camera along: a boat, or a gondola.
      hipsFollowed = npcHited->animator->Bone(HumanBone::Hips)->Position();
      leash = kLeashWhenDown;
    }
    if (hasBackedAway) ChooseDrift();
    nextLook += kSecondsBetweenLooks;
  }
  if (!sunkAt && !isSlowMotion && npcHited) sunkAt = Framing::SplashIfSunk(*npcHited);
  FallAlong();

  if (hasBackedAway && !isSlowMotion) {
    drift = Lerp(drift, driftWanted, CatchUpShare(kDriftStart, seconds));
    killPoint = restPoint = PlaceAround(drift * seconds);
  }
  if (IsHiddenOnTheWay(pulledBack)) {
    LookForBody();
    if (killPoint != restPoint) CutTo(restPoint);
  }
  if (isFrozen && npcHited) GoRoundWound(seconds);
  FilmFall(Lerp(killPoint, restPoint, pulledBack), pulledBack, seconds);
}

// Whether he lies still, or has rolled on for longer than one can wait.
bool CameraKill::HasComeToRest() {
  constexpr float kLongestFall = 2.2f;  // seconds
  constexpr float kStillFor = 0.2f;     // as he is for a moment before he rolls over, but not so long
  constexpr float kSlow = 0.3f;         // metres a second
  if (!npcHited) return true;
  // Rolling over, his head hardly moves.
  const Vec3 shoulder = npcHited->animator->Bone(HumanBone::LeftUpperArm)->Position();
  const Vec3 head = npcHited->animator->Bone(HumanBone::Head)->Position();
  const float moved = std::max(Distance(std::exchange(lastHead, head), head),
                               Distance(std::exchange(lastShoulder, shoulder), shoulder));
  secondsStill = moved < kSlow * Time().Delta() ? secondsStill + Time().Delta() : 0;
  return secondsStill > kStillFor || timerAfterSlowMotion > kLongestFall;
}

// He stays in his seat, and the camera with him.
bool CameraKill::IsDriving() const {
  const VehicleController* const vehicle = npcHited ? npcHited->CurVehicle() : nullptr;
  return vehicle && !vehicle->IsPlace() && IsSeated(*npcHited->animator);
}

// The vehicle that he drove has burst. From beside him one would see nothing but its side.
bool CameraKill::LeaveToWreck() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  const VehicleController* const vehicle = npcHited ? npcHited->CurVehicle() : nullptr;
  if (isSlowMotion || !vehicle || vehicle->IsAlive() || !mission || !mission->cameraDeath) return false;
  stage = Stage::Idle;
  bulletTrans->SetActive(false);
  ResetCameraCullMask();
  SetLive(false);
  CameraDeath& film = *mission->cameraDeath;
  film.camera->cullingMask = film.camera->cullingMask | LayerMask::Of({Layer_Display});
  film.SetTarget(&vehicle->Object(), CameraDeath::Manner::Wreck);
  film.Watch();
  return true;
}

// Towards his face, as long as the bullet tears through him.
void CameraKill::GoRoundWound(float seconds) {
  constexpr float kDegrees = 16;  // a second
  const Vec3 wound = route->At(1);
  const Vec3 way = killPoint - wound;
  const float aside = Dot(Normalize(Cross(Vec3::Up, way)), Framing::GazeOf(*npcHited));
  const Vec3 place = wound + Quat::Euler(0, aside * kDegrees * seconds, 0) * way;
  if (Framing::HasRoom(place) && Framing::IsFree(place, wound)) killPoint = place;
}

// He may have gone down behind a sill or a parapet, on his face, or have fallen off it a moment later.
void CameraKill::LookForBody() {
  const std::vector<Framing::Ball> body = WholeBody();
  const float seen = Framing::ShareSeen(restPoint, body);
  const bool isFirstLook = nextLook == 0;
  const bool isNear = Distance(restPoint, body.back().center) < kLongestShot * pullDis;
  if (isNear && !isFirstLook && seen >= kLeastSeenLater) return;
  const bool isFree =
      isNear && restPoint != killPoint && seen >= kLeastSeen && Framing::ShareSeen(restPoint, CloseUp()) == 1;
  const int likeness = LikenessFrom(restPoint, body);
  if (isFree && likeness == kWholeLikeness) return;

  const Vec3 gaze = npcHited && !sunkAt ? Framing::GazeOf(*npcHited) : Vec3::Zero;
  const std::optional<Vec3> place = Framing::PlaceAbove(body, pullDis, restPoint, Framing::Move::Cut, gaze);
  if (!place || (isFree && LikenessFrom(*place, body) <= likeness)) return;
  const float least = isFirstLook ? seen : seen + kWorthOfCut;
  if (!isNear || Framing::ShareSeen(*place, body) >= least) CutTo(*place);
}

// Half way to the ground. Who already sat or lay there has had his moment to be seen.
bool CameraKill::IsGoingDown() const {
  constexpr float kLeaning = 0.5f;  // the height of his back's direction
  constexpr float kLowChest = 0.8f;
  constexpr float kShortestFall = 0.45f;  // seconds
  if (!npcHited || isSlowMotion || timerAfterSlowMotion < kShortestFall) return false;
  const SceneObject& chest = *npcHited->animator->Bone(HumanBone::Chest);
  return -chest.Right().y < kLeaning ||
         Physics().RayNearest({chest.Position(), -Vec3::Up}, kLowChest, LayerMask::Of({Layer_Scene}));
}

bool CameraKill::BeginLastShot(Tableau::Seen seen) {
  if (!npcHited || sunkAt || isSwimmer || !CurrentMode().rules.killCamEndsMission) return false;
  // In a vehicle he lies as he has fallen, if he isn't laid out on its deck.
  if (npcHited->CurVehicle() && seen == Tableau::Seen::Lying) return false;
  // Its own picture of him is wide enough.
  lastShot = LastShot::Of(*npcHited, *this, seen, /*mayBeWide=*/false);
  if (!lastShot) return false;
  ResetCameraCullMask();
  return lastShot->Film(0);
}

void CameraKill::EndLastShot() {
  lastShot.reset();
  CutTo(Object().Position());
  LookForBody();
}

// One knows him by his face, and by his figure unless it is foreshortened to a heap of clothes or cut by a post.
int CameraKill::LikenessFrom(Vec3 place, Framing::Subject body) const {
  constexpr float kLying = 0.9f;   // metres from his head to his feet
  constexpr float kEndOn = 0.85f;  // the cosine of the angle to his length
  constexpr float kCrossed = 0.05f;
  if (!npcHited || sunkAt) return kWholeLikeness;
  const Vec3 length = Flat(body.front().center - body.back().center);
  const Vec3 way = Flat(place - body.back().center);
  const bool isEndOn = Length(length) > kLying && std::abs(Dot(Normalize(length), Normalize(way))) > kEndOn;
  const bool isCrossed = Framing::ShareCrossed(place, body) > kCrossed;
  return (Framing::IsFaceTurnedTo(place, *npcHited) ? 1 : 0) + (isEndOn ? 0 : 1) + (isCrossed ? 0 : 1);
}

void CameraKill::CutTo(Vec3 place) {
  killPoint = restPoint = place;
  ClearTheSet();
  viewPoint = Framing::MiddleOf(WholeBody(), place);
  SetLens(usualFieldOfView);
}

// On the way from the close-up, whatever he stands behind would fill the picture.
bool CameraKill::IsHiddenOnTheWay(float pulledBack) const {
  const bool isSeenThrough = xRay && xRay->CurStep() != XRayEnding::Step::Over;
  if (isSeenThrough || !npcHited || killPoint == restPoint || sunkAt || IsDriving()) return false;
  return !Framing::IsFree(Lerp(killPoint, restPoint, pulledBack),
                          npcHited->animator->Bone(HumanBone::Chest)->Position());
}

void CameraKill::FallAlong() {
  if (!npcHited || sunkAt) return;
  const Vec3 way = npcHited->animator->Bone(HumanBone::Hips)->Position() - hipsFollowed;
  const Vec3 step = way * (1 - leash / std::max(Length(way), leash));
  if (step == Vec3::Zero) return;
  hipsFollowed += step;
  if (!Framing::IsFree(restPoint, restPoint + step)) return;
  killPoint += step;
  restPoint += step;
  viewPoint += step;
}

// The last picture lives: it slowly goes round him, on the side that leaves him in sight.
void CameraKill::ChooseDrift() {
  const std::vector<Framing::Ball> body = WholeBody();
  const float seen = Framing::ShareSeen(restPoint, body);
  const float crossed = Framing::ShareCrossed(restPoint, body);
  const auto isGood = [&](float degrees) {
    const Vec3 place = PlaceAround(degrees * kDriftLookAhead);
    return Framing::HasRoom(place) && Framing::ShareSeen(place, body) >= seen &&
           Framing::ShareCrossed(place, body) <= crossed;
  };
  if (drift == 0) {
    const float clutter = Framing::Clutter(restPoint, hipsFollowed);
    const auto staysClear = [&](float degrees) {
      return Framing::Clutter(PlaceAround(degrees * kDriftSeconds), hipsFollowed) <= clutter;
    };
    driftWanted = 0;
    for (const float wanted : {-kDrift, kDrift}) {
      if (isGood(wanted) && staysClear(wanted)) driftWanted = wanted;
    }
  } else if (!isGood(driftWanted)) {
    driftWanted = 0;  // rather than turn back
  }
}

Vec3 CameraKill::PlaceAround(float degrees) const {
  return hipsFollowed + Quat::Euler(0, degrees, 0) * (restPoint - hipsFollowed);
}

void CameraKill::FlyOn(float seconds) {
  timerAfterHit += seconds;
  const float way = bulletSpeedAfterHit.Evaluate(timerAfterHit) * seconds;
  const float before = std::exchange(flownOn, flownOn + way);
  if (xRay && before < kThicknessOfBody && flownOn >= kThicknessOfBody) PlayExit();
  const bool isSeen = isSlowMotion && flownOn < bulletRoom && timerAfterHit <= bulletDurationAfterHit;
  bulletTrans->SetActive(isSeen);
  if (isSeen) bulletTrans->Move(Vec3::Forward * way);
}

// He begins to fall while the flesh is still closing.
bool CameraKill::IsFrozen() const { return isSlowMotion && xRay && xRay->CurStep() < XRayEnding::Step::Closing; }

// He goes on at the pace at which he was seen to be struck, and falls faster and faster.
void CameraKill::ReturnToPace(float seconds) {
  if (IsFrozen()) return;
  if (timerFalling < 0) {
    timerFalling = 0;
    SetVictimSpeed(1);
    ClearTheSet();
  }
  timerFalling += seconds;
  const float share = Clamp01(timerFalling / kSecondsToFullPace);
  isSlowMotion = share < 1;
  Time().Slow(*this, Lerp(xRay ? KillMgr::Instance().animSpeed_Hited : kPaceAtStrike, 1, share * share));
}

void CameraKill::SetVictimSpeed(float speed) const {
  if (!npcHited) return;
  if (npcHited->animator) npcHited->animator->speed = speed;
  if (npcHited->humanSkeleton && npcHited->humanSkeleton->animator) npcHited->humanSkeleton->animator->speed = speed;
}
