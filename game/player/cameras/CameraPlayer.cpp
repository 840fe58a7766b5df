#include "game/player/cameras/CameraPlayer.h"

#include <algorithm>
#include <utility>

#include "engine/scene/SceneObject.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameMode.h"
#include "game/core/notifications/AgentPlayerDie.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/core/notifications/NightVision.h"
#include "game/core/notifications/PlayInterrupted.h"
#include "game/core/notifications/PvpPlayerDie.h"
#include "game/core/notifications/WeaponChanged.h"
#include "game/effects/NightVision.h"
#include "game/effects/PostEffect_GaussianBlur.h"
#include "game/player/PhotoFrame.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/PlaceSearch.h"
#include "game/player/cameras/SightCtrl.h"
#include "game/player/weapons/WeaponController.h"

namespace {

constexpr float kFarPlane = 2600;
constexpr Range kFreePitch{-90, 90};

// Degrees of the views in which the picture runs faster than the finger, and a far head lies between two pixels of a
// drag.
constexpr float kWidestFineAim = 20;
constexpr float kNarrowView = 10;

constexpr int kFocusRounds = 3;
constexpr float kFocusSpread = 3;
constexpr int kFocusDownSample = 2;
constexpr float kFocusRoundsPerSecond = 12;

}  // namespace

void CameraPlayer::OnCreate() {
  CameraBase::OnCreate();
  Instance = this;
  SetFieldOfView(ConstsHelper::FOVDefault);
  ShowWorld(kFarPlane);
  auto& focusBlur = Object().FindOrAdd<PostEffect_GaussianBlur>();
  focusBlur.HideBlur();
  Rendering().Rehearse(focusBlur);

  EngineNotifications::MissionStateChanged.Add(this, &CameraPlayer::MissionStateChangedCallback);
  EngineNotifications::PlayInterrupted.Add(this, [this](bool on) { SetLive(!on); });
  EngineNotifications::PvpPlayerDie.Add(this, &CameraPlayer::PvpPlayerDieCallback);
  EngineNotifications::AgentPlayerDie.Add(this, &CameraPlayer::AgentPlayerDieCallback);
  EngineNotifications::WeaponChanged.Add(this, &CameraPlayer::TakeGun);
  EngineNotifications::NightVision.Add(this, &CameraPlayer::NightVisionCallback);
}

void CameraPlayer::OnStart() {
  DrawOutlines();
  PlayerController* const player = Player();
  ResetCamTransform(player && player->playerMode == PlayerMode::Move ? Mount::Moving : Mount::Fixed);
  TakeGun();
  FollowDrags();
  if (player) player->occupationChanged.Add(this, &CameraPlayer::OccupationChangedCallback);
}

void CameraPlayer::OnFrame() {
  touchCtrl->Control();
  if (updateRot) Turn();
  if (lockTarget) FlyToLock();
}

PlayerController* CameraPlayer::Player() const { return Object().FindAbove<PlayerController>(); }

bool CameraPlayer::IsScopeUp() const {
  const PlayerController* const player = Player();
  return player && player->weaponCtrl && player->weaponCtrl->IsOpen();
}

bool CameraPlayer::CheckCtrlAble() const {
  const PlayerController* const player = Player();
  return player && player->IsAlive() && MissionCtrl::IsSniping() && player->Occupation() != PlayerOccupation::Remote;
}

void CameraPlayer::TakeGun() {
  if (!Player() || !Player()->weaponCtrl) return;
  const WeaponController& gun = *Player()->weaponCtrl;

  if (gun.upgradeData) {
    const int own = Clamp(gun.upgradeData->scopeLevel, 0, WeaponData::kMaxLevel);
    const int level = std::max(own, lentScope);
    lentMagnification = ConstsHelper::FOVMin[own] / ConstsHelper::FOVMin[level];
    minFOV = ConstsHelper::FOVMin[level];
    minSensitivity = ConstsHelper::SensitivityMin[level];
  }
  breathingSetting = gun.breathingSetting;
  recoilSetting = gun.recoilSetting;
  recoilSetting.minFoV = minFOV;
  recoilSetting.maxFoV = ConstsHelper::FOVMax;
}

// ---- The scope

void CameraPlayer::SetFoVWithBar(float value) { Zoom(Lerp(ConstsHelper::FOVMax, minFOV, value)); }

void CameraPlayer::Zoom(float fieldOfView) {
  if (!Player() || Player()->fightMode != FightMode::Photo) return SetFieldOfView(fieldOfView);
  ZoomAbout(PhotoFrame::kCenter, fieldOfView);
  if (breathingSetting.IsStart()) breathingSetting.StartBreathing();  // anew, around where the view is now
}

void CameraPlayer::SetMirrorSensitivity(float value) {
  UseScopeSensitivity(Lerp(ConstsHelper::SensitivityMax, minSensitivity, value));
}

void CameraPlayer::HandlePostEffect_GaussianBlur(bool show) {
  auto& blur = *Object().Find<PostEffect_GaussianBlur>();
  if (show) {
    blur.ShowBlur(kFocusRounds, kFocusSpread, kFocusDownSample, kFocusRoundsPerSecond);
  } else {
    blur.HideBlur();
  }
}

void CameraPlayer::StartBreathing() {
  if (CheckCtrlAble() && IsScopeUp()) breathingSetting.StartBreathing();
}

void CameraPlayer::StartRecoil() {
  if (MissionCtrl::IsSniping() && IsScopeUp()) recoilSetting.StartRecoil(FieldOfView());
}

// ---- Turning

// A finger on the screen holds the breath.
void CameraPlayer::FollowDrags() {
  const auto begin = [this] {
    fineAim.Begin();
    if (CheckCtrlAble()) EndBreathing();
  };
  const auto move = [this](Vec2 direction) {
    if (!CheckCtrlAble()) return;
    const float need = InverseLerp(kWidestFineAim, kNarrowView, FieldOfView());
    AroundByMobileInput(Lerp(direction, fineAim.Eased(direction), Clamp01(need)));
    EndBreathing();
  };
  ListenToDrags({begin, move, [this] { StartBreathing(); }});
}

void CameraPlayer::AroundByMouseInput(Vec2 direction) {
  constexpr Range kFreePitchByMouse{-75, 75};
  if (!CurrentMode().rules.turnsFreely) return AroundByMobileInput(direction);
  const Vec2 angles = Dragged(direction);
  targetAngles = {kFreePitchByMouse.Clamped(angles.x), angles.y};
}

void CameraPlayer::StartTestBreathing(WeaponState state) {
  if (state == WeaponState::Open) breathingSetting.StartBreathing();
  if (state == WeaponState::Down) EndBreathing();
}

Vec2 CameraPlayer::Limited(Vec2 angles) const {
  return CurrentMode().rules.turnsFreely ? Vec2{kFreePitch.Clamped(angles.x), angles.y}
                                         : CameraTurning::Limited(angles);
}

// Kick and sway go by frames, not by physics steps: those don't keep time with the pictures, and the view would judder.
void CameraPlayer::Turn() {
  const float seconds = Time().Delta();
  if (recoilSetting.IsStart()) {
    recoilSetting.DoRecoil(targetAngles, seconds);
    // The sway would overwrite the kick. It begins anew, around where the kick ends.
    EndBreathing();
    if (!recoilSetting.IsStart()) StartBreathing();
  } else if (breathingSetting.IsStart()) {
    breathingSetting.DoBreathing(targetAngles, seconds);
  }
  SetTransRotation();
}

// ---- The flight to a target

void CameraPlayer::LockTarget(SceneObject& target, std::function<void()> callback) {
  updateRot = false;
  lockTarget = &target;
  lockCallback = std::move(callback);
  lockPlace = PlaceSearch::Before(target, lockKeepDis);
  lockMoveSpeed = Distance(Object().Position(), lockPlace);
}

Vec3 CameraPlayer::LockPoint() const { return lockTarget->Position() + Vec3::Up * lockTargetOffsetY; }

void CameraPlayer::FlyToLock() {
  const float seconds = Time().Delta();
  const Vec3 place = MoveTowards(Object().Position(), lockPlace, lockMoveSpeed * seconds);
  Object().SetPose(place, Slerp(Object().Rotation(), Quat::LookRotation(LockPoint() - place),
                                std::min(lockRotateSpeed * seconds, 1.0f)));
  if (place == lockPlace && lockCallback) std::exchange(lockCallback, {})();
}

// ---- What happens around it

void CameraPlayer::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  using enum MissionState;
  if (oldState == None && curState == CG) SetLive(false);
  if (oldState == CG && curState == Briefing) SetLive(true);
  if (oldState != Sniping) return;

  if (curState == Paused || curState == Fail || curState == Pass || curState == KillCam) EndBreathing();
  if (curState == KillCam) SetLive(false);
}

void CameraPlayer::OccupationChangedCallback(PlayerOccupation occupation) {
  SetLive(occupation != PlayerOccupation::Remote);
}

void CameraPlayer::PvpPlayerDieCallback() {
  damper = 0;
  EndBreathing();
  SetFieldOfView(ConstsHelper::FOVDefault);
}

void CameraPlayer::AgentPlayerDieCallback() {
  EndBreathing();
  SetFieldOfView(ConstsHelper::FOVDefault);
  UseNormalSensitivity();
}

void CameraPlayer::NightVisionCallback(bool open) {
  if (nightVision) nightVision->Switch(open);
}
