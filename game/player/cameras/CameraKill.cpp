#include "game/player/cameras/CameraKill.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/base/Text.h"
#include "engine/input/InputState.h"
#include "engine/render/Renderer.h"
#include "engine/storage/Preferences.h"
#include "game/combat/HitInfo.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/notifications/BulletFlies.h"
#include "game/core/notifications/KillShow.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/core/notifications/PlayInterrupted.h"
#include "game/effects/EffectManager.h"
#include "game/npc/Corpse.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/props/PropBase.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/Foresight.h"
#include "game/player/cameras/SceneryShapes.h"
#include "game/player/cameras/SoakClothes.h"
#include "game/player/cameras/XRayEnding.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

constexpr const char* kLastFilmsKey = "LastKillFilms";  // the orders of their pictures, a line each
constexpr std::size_t kFilmsRemembered = 5;
constexpr float kReachOfFilm = 9;  // metres from the victim
constexpr float kBulletScale = 2;  // larger than life

const NpcCollider* PartStruck(const HitInfo* hit) {
  const auto* const part = hit ? dynamic_cast<const NpcCollider*>(hit->hitAble.Get()) : nullptr;
  return part && part->GetNpcCtrl() && hit->hitPoint ? part : nullptr;
}

// The player's last bullet, with its marker on him; null if that hasn't struck him.
const HitInfo* HitOn(const NpcController* person) {
  const HitInfo* const hit = person && person->npcModelCtrl ? person->npcModelCtrl->curHitInfo.get() : nullptr;
  return hit && hit->hitPoint ? hit : nullptr;
}

KillFlight::Aim AimOf(const PlayerController& player) {
  const WeaponController& gun = *player.weaponCtrl;
  return {.muzzle = (gun.bulletBornPoint ? *gun.bulletBornPoint : gun.Object()).Position(),
          .eye = player.playerCamera->Object().Position()};
}

// His camera has made way for a film that doesn't come, or is over.
void KeepSnipersView() {
  const Ref<PlayerController> player = PlayerController::Instance;
  if (player && player->playerCamera && !CameraBase::LiveStandIn()) player->playerCamera->SetEnabled(true);
}

// The marks that the scope has called up: where a load will land, or how far a drum reaches.
void HideReachOfProps() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  for (const Ref<PropBase>& prop : mission->AllPropList) {
    if (prop) prop->HandleRadiusEffect(false);
  }
}

// It comes out where one will see the hole, with the blood.
void TurnInHim(SceneObject& bullet, const HolesInClothes& clothes) {
  constexpr float kMost = 40;  // degrees
  const Vec3 through = Normalize(clothes.exit - clothes.entry);
  const Quat turn = Quat::FromTo(bullet.Forward(), through);
  const float degrees = Angle(bullet.Forward(), through);
  bullet.SetRotation(Slerp(Quat(), turn, std::min(kMost / std::max(degrees, 1.0f), 1.0f)) * bullet.Rotation());
}

void DrawOn(int layer, const NpcController& person) {
  person.Object().layer = layer;
  GameObjectUtil::SetLayer(person.npcModelCtrl->Object(), layer);
  if (person.humanSkeleton) GameObjectUtil::SetLayer(person.humanSkeleton->Object(), layer);
}

}  // namespace

void CameraKill::OnCreate() {
  CameraBase::OnCreate();
  SetLive(false);
  SetCameraDepth(CameraDepth::kKill);
}

void CameraKill::OnStart() {
  Instance = this;
  lens.emplace(*this);
  picture.emplace(*this);
  Corpse::Landed.Add(this, &CameraKill::FeelLanding);
  if (const SceneObject* const model = WeaponManager::GetBullet_CameraKill()) {
    bullet = &GameObjectUtil::Clone(*model, Object().Parent(), Vec3::Zero, Vec3::One * kBulletScale);
    GameObjectUtil::SetLayer(*bullet, Layer_Missile);
    for (Renderer* const jacket : bullet->FindAllBelow<Renderer>()) jacket->OwnMaterial().SetShader("Polished");
    bullet->SetActive(false);
  }
  // Later than the mission's other listeners, so that they hear of KillCam before they hear of a pass without a flight.
  EngineNotifications::MissionStateChanged.Add(this, &CameraKill::MissionStateChangedCallback);
}

void CameraKill::OnDestroy() { Destroy(bullet); }

void CameraKill::OnFrame() {
  if (!flight) return;
  const float seconds = Time().Scale() > 0 ? Time().RealDelta() * pace : 0;
  if (consequence && consequence->HasBegun()) return FollowConsequence(seconds);
  fall ? FollowFall(seconds) : Fly(seconds);
}

// ---- The shot

void CameraKill::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  if (oldState != MissionState::Sniping || curState != MissionState::KillCam) return;
  consequence ? PassMission() : ShowLastShot();
}

void CameraKill::ShowLastShot() {
  const Ref<PlayerController> player = PlayerController::Instance;
  if (pace == 0 || !player || !player->weaponCtrl || !player->playerCamera) return ShowNothing();

  const std::shared_ptr<HitInfo> hit = player->weaponCtrl->GetLastNpcHitInfo();
  const KillFlight::Aim aim = AimOf(*player);
  if (PartStruck(hit.get())) ChooseFilm(*hit, aim.eye);
  Show(hit, aim.eye, aim.muzzle);
  if (!flight) return;
  for (NpcController* const other : player->weaponCtrl->LastVictims()) {
    other->SetViewEffectVisable(false);
    if (other != victim->person) beforeVictim.emplace_back(other);
  }
}

// Only now one knows how far the shot goes, and whom it strikes.
void CameraKill::ChooseFilm(const HitInfo& hit, Vec3 eye) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  const NpcCollider* const part = PartStruck(&hit);
  const int number = GameController::Instance().GetMissionLevel() + 1;
  std::vector<std::string> recent = Split(Prefs().GetString(kLastFilmsKey, ""), '\n');
  const KillFilm* const film =
      For(part ? part->GetNpcCtrl() : nullptr, hit.point - eye, mission->lstCamKill, recent, number);
  if (film) static_cast<KillFilm&>(*this) = *film;
  // Missions that follow one another begin differently, also where there is no room for the first opening.
  constexpr int kSecondChoice = 3;
  if (!openings.empty()) std::ranges::rotate(openings, openings.begin() + number % std::ssize(openings));
  if (std::ssize(openings) > kSecondChoice) std::swap(openings[1], openings[kSecondChoice]);
  // What a level chooses for itself, as a finale does, is shown in full.
  xRay = xRay && (IsXRayDue(number) || mission->lstCamKill.size() == 1);
  std::erase(recent, order);
  recent.insert(recent.begin(), order);
  recent.resize(std::min(recent.size(), kFilmsRemembered));
  Prefs().SetString(kLastFilmsKey, Join(recent, "\n"));
  static_cast<KillPace&>(*this) = Or(KillMgr::Instance());
}

void CameraKill::Show(std::shared_ptr<HitInfo> hit, Vec3 eye, Vec3 muzzle) {
  if (flight || !PartStruck(hit.get()) || !bullet) return ShowNothing();
  static_cast<KillPace&>(*this) = Or(KillMgr::Instance());
  victim.emplace(std::move(hit), eye, Object(), *this);
  if (!victim->xRay) {
    victim->clothes = HolesInClothes::Of(*victim);
    victim->goal = victim->clothes.entry;
  }
  NpcController& person = *victim->person;
  ShapeSceneryAround(victim->goal, kReachOfFilm);
  // What else he has about him, like the trolley that he pushes, may hide him.
  DrawOn(Layer_Display, person);
  person.SetViewEffectVisable(false);  // it would lie sharply over the blur
  Begin({.muzzle = muzzle, .eye = eye});
}

void CameraKill::Begin(const KillFlight::Aim& aim) {
  EffectManager::Instance().ShowBubbles(false);  // until play goes on, if it does
  HideReachOfProps();
  flight.emplace(*this, *victim, *lens, *bullet, aim);
  effects.emplace(*victim, *flight, *lens, *bullet);
  picture->Begin(*this, *victim, *flight);
  Time().Slow(*this, KillMgr::kSlowMotion);
  victim->SetSpeed(0);
  SetLive(true);
  lens->Jolt(shakeShoot);
  AudioManager::Instance().PlaySound(GameSound::BulletFly);
  Fly(0);
}

void CameraKill::ShowNothing() {
  KeepSnipersView();
  if (CurrentMode().rules.killCamEndsMission) return PassMission();
  // An opponent begins to wait for the kill show only after he has set KillCam.
  After(Wait::NextFrame(), [this] { PassMission(); });
}

void CameraKill::PassMission() {
  if (!CurrentMode().rules.killCamEndsMission) {
    EngineNotifications::RaiseKill(false);
  } else if (MissionCtrl* const mission = MissionCtrl::Current()) {
    mission->SetCurMissionState(MissionState::Pass);
  }
}

// ---- The flight

void CameraKill::Fly(float seconds) {
  const bool isNear = flight->Route().MetresLeft(flight->Progress()) <= thresholdDis;
  if (isNear && victim->xRay && victim->xRay->CurStep() == XRayEnding::Step::Waiting) OpenFlesh();
  // It comes while the gun still kicks.
  if (consequence) flight->StayInBarrel(AimOf(*PlayerController::Instance).muzzle);
  flight->Fly(seconds);
  EngineNotifications::RaiseBulletFlies(bullet->Position());
  WoundWhomItHasPassed();
  picture->FilmFlight();
  if (flight->Progress() >= 1) Strike();
  picture->Film(flight->Progress(), 0, 0, false);
  effects->OnFrame();
}

// One sees the bullet come from behind him, and go through him. Only a skull hides it until it comes out.
void CameraKill::OpenFlesh() {
  constexpr const char* kHushSound = "Audios/world/hush";
  constexpr int kBeforeBones = 5000;
  AudioManager::Instance().PlaySound2D(Resources().Load<AudioClip>(kHushSound));
  victim->xRay->Open();
  if (victim->area == HitArea::Head) return;
  for (Renderer* const jacket : bullet->FindAllBelow<Renderer>()) {
    jacket->OwnMaterial().throughWalls = true;
    jacket->OwnMaterial().order = kBeforeBones;
  }
}

void CameraKill::WoundWhomItHasPassed() {
  std::erase_if(beforeVictim, [&](const Ref<NpcController>& other) {
    const HitInfo* const hit = HitOn(other.Get());
    if (!hit) return true;
    if (Dot(bullet->Position() - hit->hitPoint->Position(), flight->Route().Direction()) < 0) return false;
    effects->PlayPassage();
    if (KillMgr::CheckBloodEffect()) StartRoutine(SoakClothes(*other, *hit));
    return true;
  });
}

void CameraKill::Strike() {
  const Vec3 eye = Object().Position();
  effects->PlayImpact();
  lens->Jolt(shakeHit);
  if (consequence) {
    if (victim->inTheOpen) {
      victim->inTheOpen->filmedFrom = eye;
      bullet->SetPosition(victim->clothes.exit);
      effects->PlayExit();
    } else {
      picture->End();
    }
    bullet->SetActive(false);
    const Ref<NpcController> struck = victim->inTheOpen;
    consequence->Begin(victim->goal);
    const HitInfo* const hit = HitOn(struck.Get());
    if (hit && KillMgr::CheckBloodEffect()) StartRoutine(SoakClothes(*struck, *hit));
    return;
  }
  const Vec3 sight = Normalize(victim->goal - eye);
  if (KillMgr::CheckBloodEffect()) StartRoutine(SoakClothes(*victim, sight));
  fall.emplace(*this, *victim, *lens, *this, flight->Seconds());
  PassMission();
  if (victim->xRay) return victim->xRay->Burst(victim->shot, sight);
  TurnInHim(*bullet, victim->clothes);
}

// ---- In the midst of play

bool CameraKill::ShowConsequence(const HitInfo& hit, std::function<void(Vec3)> strike) {
  if (flight || !bullet || pace == 0) return false;
  std::vector<Ref<SceneObject>> reached = Foresight::ReachedBy(hit);
  if (reached.empty()) return false;
  const KillFlight::Aim aim = AimOf(*PlayerController::Instance);
  ChooseFilm(hit, aim.eye);
  victim.emplace(hit);
  consequence.emplace(hit, std::move(reached), std::move(strike), *lens, *this);
  ShapeSceneryAround(victim->goal, kReachOfFilm);
  EngineNotifications::RaisePlayInterrupted(true);
  Begin(aim);
  return true;
}

void CameraKill::FollowConsequence(float seconds) {
  constexpr float kSecondsOfBlow = 0.35f;
  constexpr float kSecondsToSharpness = 0.3f;
  constexpr float kSecondsToSharpThing = 0.1f;  // which bursts at once
  constexpr float kSecondsToSee = 1;
  // Whoever sees that it brought nothing needn't wait for his scope.
  const bool isLeft = consequence->Seconds() > kSecondsToSee && Input().IsTapped() &&
                      MissionCtrl::CurrentState() == MissionState::Sniping;
  const bool goesOn = consequence->Film(seconds);
  if (afterDeed && consequence->HasShownDeed()) return std::exchange(afterDeed, {})();
  if (!goesOn || isLeft) {
    End();
    EffectManager::Instance().ShowBubbles(true);
    return EngineNotifications::RaisePlayInterrupted(false);
  }
  const float struck = victim->inTheOpen ? kSecondsOfBlow : 0;
  const float toSharpness = victim->inTheOpen ? kSecondsToSharpness : kSecondsToSharpThing;
  const float back = consequence->IsAfar() ? 1 : Clamp01((consequence->Seconds() - struck) / toSharpness);
  if (back == 1) picture->End();
  picture->Film(1, back, 0, false);
  if (consequence->IsAfar()) picture->Sharpen();
  effects->OnFrame();
}

bool CameraKill::ShowDeed(const WatchedDeed& deed, std::function<void()> then) {
  if (!consequence || !consequence->HasBegun()) return false;
  consequence->AwaitEndOf(deed);
  if (consequence->HasShownDeed()) return false;
  afterDeed = std::move(then);
  return true;
}

std::optional<Vec3> CameraKill::HandOver() {
  if (!consequence) return std::nullopt;
  End();
  KeepSnipersView();
  return Object().Position();
}

void CameraKill::End() {
  picture->End();
  bullet->SetActive(false);
  SetLive(false);
  consequence.reset();
  effects.reset();
  flight.reset();
  victim.reset();
}

// ---- After the hit

void CameraKill::FollowFall(float seconds) {
  constexpr float kSeenThrough = 0.45f;  // seconds: the bullet has left him
  if (LeaveToWreck()) return;
  if (victim->xRay && fall->SecondsSinceHit() > kSeenThrough && Input().IsTapped()) victim->xRay->Close();
  fall->Film(seconds);
  if (flight->FlyOn(seconds, fall->IsSlowMotion())) effects->PlayExit();
  const float back = InverseLerp(0, screenBackDuration, fall->SecondsBackingAway());
  if (back == 1 || fall->HasLastShot()) picture->End();
  constexpr float kSecondsOfFall = 1.5f;
  if (!fall->HasLastShot() && victim->person) {
    LastShot::Print(*this, victim->Hips(), fall->SecondsBackingAway() - kSecondsOfFall);
  }
  // Who stays where he died, as in a car, has no other last picture than this, and one sees where he is. The last of
  // the blur would go within an instant, and seem a jump.
  constexpr float kSecondsUntilClear = 1.2f;
  constexpr float kClearest = 0.6f;
  const float settled = kClearest * SmoothStep((fall->SecondsBackingAway() - kSecondsOfFall) / kSecondsUntilClear);
  picture->Film(fall->Progress(), back, settled, fall->HasLastShot());
  effects->OnFrame();
}

void CameraKill::FeelLanding() {
  constexpr float kShareOfStrike = 0.8f;
  if (!fall) return;
  Shake landing = shakeHit;
  landing.eulerAngle = landing.eulerAngle * kShareOfStrike;
  lens->Jolt(landing);
}

// The vehicle that he drove has burst. From beside him one would see nothing but its side.
bool CameraKill::LeaveToWreck() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  const VehicleController* const vehicle = victim->person ? victim->person->CurVehicle() : nullptr;
  if (!vehicle || vehicle->IsAlive() || !mission || !mission->cameraDeath) return false;
  flight.reset();
  bullet->SetActive(false);
  picture->End();
  SetLive(false);
  CameraDeath& film = *mission->cameraDeath;
  film.camera->cullingMask = film.camera->cullingMask | LayerMask::Of({Layer_Display});
  film.SetTarget(&vehicle->Object(), CameraDeath::Manner::Wreck);
  film.Watch();
  Time().Release(*this);  // it may still have been in slow motion
  return true;
}
