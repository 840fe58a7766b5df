/*
 * Moves the gun between rest, scope, shot, reload and bolt cycle, and its model from pose to pose.
 * Animator and pose transition run side by side: when the scope rises or sinks, whichever ends
 * first changes the state, and the other finds that done. With the scope up, a reload or bolt
 * cycle is entered twice, first to lower it and again once it is down; `isReload` and `isLS`
 * remember it in between. The zoom bar's value is noted at all times and obeyed when the gun is
 * free again.
 */
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameMode.h"
#include "game/core/notifications/FightingPanelState.h"
#include "game/core/notifications/GunBtnEnable.h"
#include "game/core/notifications/ReloadCompleted.h"
#include "game/core/notifications/ReloadStart.h"
#include "game/core/notifications/ShootCompleted.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/cameras/CameraWeapon.h"
#include "game/player/cameras/SightCtrl.h"
#include "game/player/weapons/WeaponController.h"

namespace {

// The slot is emptied before the call, so a callback may put a new one into it without losing it.
void RunOnce(WeaponController::Action& action) {
  if (const auto run = std::exchange(action, {})) run();
}

}  // namespace

// ---- States

void WeaponController::ChangeState(State newState) {
  // Entering the present state again does nothing, so its entry steps and callbacks do not repeat.
  if (newState == state) return;
  state = newState;
  switch (newState) {
    case State::Idle: EnterIdle(); break;
    case State::Open:
      isOpen = true;
      RunOnce(openCallback);
      break;
    case State::Down: isOpen = false; break;
    case State::Reload: EnterReload(); break;
    case State::LS: EnterLS(); break;
    case State::Fire:
    case State::Lift:
    case State::LS_2: break;
  }
  // Entering may have led on to another state: the animators hear only where the gun has ended up.
  ForEachAnimator([this](Animator& animator) { animator.SetInteger("state", static_cast<int>(state)); });
}

void WeaponController::EnterIdle() {
  // Idle is often just a station on the way: a pending bolt cycle or reload goes first, then a
  // raised zoom bar. The callback runs only when none of these leads on.
  if (isLS) {
    ChangeState(State::LS);
  } else if (isReload) {
    ChangeState(State::Reload);
  } else if (CheckOpenAgain()) {
    LiftUp();
  } else {
    RunOnce(idleCallback);
  }
}

void WeaponController::EnterReload() {
  // `isReload` takes over from `waitReload`, so `IsBusy` holds without a gap.
  waitReload = false;
  isReload = true;
  if (isOpen) {
    PutDown();
  } else {
    // Reached only with the scope down, so `ReloadStart` is raised once, on the second entry if
    // the scope had to be lowered first.
    EngineNotifications::RaiseReloadStart();
  }
}

void WeaponController::EnterLS() {
  waitLS = false;
  isLS = true;
  if (isOpen) PutDown();
}

void WeaponController::SetCross(float value) {
  curValue = value;
  if (IsBusy()) return;
  // The threshold itself belongs to neither side: 0.06 lifts, 0.04 lowers, and exactly 0.05 leaves
  // the gun as it is.
  if (value > kLiftThreshold && (state == State::Idle || state == State::Down)) {
    LiftUp();
  } else if (value < kLiftThreshold && (state == State::Lift || state == State::Open)) {
    PutDown();
  }
}

void WeaponController::DoReload() {
  if (state == State::Idle || state == State::Open) ChangeState(State::Reload);
}

// ---- Animations

void WeaponController::OnAnimStart(int stateId) {
  const auto started = static_cast<State>(stateId);
  if (started == State::Reload || started == State::LS_2) OnReload();
}

void WeaponController::OnAnimUpdate(int stateId, float progress) {
  if (static_cast<State>(stateId) == State::Reload) Reloading(progress);
}

void WeaponController::OnAnimEnd(int stateId) {
  // An animation also ends when the gun has already gone on to something else.
  if (static_cast<State>(stateId) != state) return;
  switch (state) {
    case State::Fire:
      // Fire is left before the event is raised, so its listeners find the gun at rest, where
      // `DoReload` is accepted.
      ChangeState(isOpen ? State::Open : State::Idle);
      EngineNotifications::RaiseShootCompleted();
      break;
    case State::Lift: ChangeState(State::Open); break;
    // A bolt cycle needs no case here: `EnterIdle` picks it up from `isLS`.
    case State::Down: ChangeState(isReload ? State::Reload : State::Idle); break;
    case State::Reload:
      SetAnimSpeed(defaultAnimSpeed);
      // Must be cleared before Idle is entered, or `EnterIdle` would send the gun straight back
      // into the reload. The same holds for `isLS` below.
      isReload = false;
      ChangeState(State::Idle);
      EngineNotifications::RaiseReloadCompleted();
      if (lsGun) EngineNotifications::RaiseGunBtnEnable(true);
      break;
    case State::LS:
      isLS = false;
      ChangeState(State::Idle);
      EngineNotifications::RaiseGunBtnEnable(true);
      break;
    case State::Idle:
    case State::Open:
    case State::LS_2: break;
  }
}

void WeaponController::OnReload() {
  const float percent = CurrentMode().Buff(FightAdditionType::换弹速度提升);
  if (percent <= 0) return;
  // Reckoned from the default speed, so repeated calls do not add up: a default of 1 with 50
  // percent gives 1.5 each time, unless the maximum is lower.
  SetAnimSpeed(std::min(ConstsHelper::WEAPON_RELOAD_SPEED_MAX, defaultAnimSpeed * (1 + percent / 100)));
  DebugUtil::Log("换弹速度提升{0}%", percent);
}

// ---- Poses

void WeaponController::Ready2Idle() {
  // A scope that is already on its way up has left the lowered pose behind.
  if (state != State::Lift && !isOpen) StartAim(readyTrans, idleTrans);
}

// The gun stays in Idle: from Lift it would go on to Open, and `Ready2Idle` would not fetch it back after the walk.
void WeaponController::Idle2Move() {
  idleTrans.loopTime = moveTrans.endTime;
  StartAim(idleTrans, moveTrans);
}

void WeaponController::LiftUp() {
  // `EnterIdle` also comes here while a reload is only due; the gun then stays in Idle.
  if (IsBusy()) return;
  SetIdleFrame(true);
  StartAim(idleTrans, liftTrans);
  ChangeState(State::Lift);
}

void WeaponController::PutDown() {
  // Unlike `LiftUp`, this does not ask `IsBusy`: reload and bolt cycle call it with their own
  // flags already set.
  SetIdleFrame(false);
  StartAim(liftTrans, idleTrans);
  ChangeState(State::Down);
  SetCrossMode(AimMode::Normal);
}

void WeaponController::StartAim(const TransInfo& start, const TransInfo& end) {
  // Replaces a transition still under way, whose arrival is then never reported. `end` has to be
  // one of the gun's own poses, because `ArriveAt` knows them by address.
  transition.emplace(start, end, Object().LocalPosition());
}

// In every frame, not in physics steps: right before the eye, their slower beat would show as a judder.
void WeaponController::AdvancePose() {
  if (!transition) return;
  transition->Advance(Time().Delta());
  if (transition->IsWaiting()) return;
  Object().SetLocalPose(transition->Position(), Quat::Euler(transition->Angles()));
  if (!transition->IsOver()) return;

  const TransInfo& goal = transition->Goal();
  // Cleared before `ArriveAt`, which may enter Idle and from there start the next lift; clearing
  // afterwards would throw that new transition away.
  transition.reset();
  ArriveAt(goal);
}

// The animation of the same movement may have ended first, and a shot may have followed it.
void WeaponController::ArriveAt(const TransInfo& pose) {
  if (&pose == &liftTrans) {
    if (state == State::Lift) ChangeState(State::Open);
    // Done in whatever state the gun is. `PutDown` would have replaced this transition, so
    // arriving here means the scope is still wanted.
    SetCrossMode(AimMode::Scope);
  } else if (&pose == &idleTrans && state == State::Down) {
    ChangeState(State::Idle);
  }
}

void WeaponController::SetIdleFrame(bool still) {
  ForEachAnimator([still](Animator& animator) { animator.SetBool("idle_frame", still); });
}

// ---- The scope

void WeaponController::SetCrossMode(AimMode newMode) {
  // A lift broken off before its arrival never left Normal, so `PutDown` then leaves cameras and
  // sight alone.
  if (newMode == mode) return;
  mode = newMode;
  const bool scoped = mode == AimMode::Scope;

  if (CameraPlayer* const view = playerCtrl->PlayerCameraCtrl()) {
    if (scoped) {
      view->SetFoVWithBar(curValue);
      view->SetMirrorSensitivity(curValue);
      view->StartBreathing();
    } else {
      view->Zoom(ConstsHelper::FOVDefault);
      view->UseNormalSensitivity();
      view->EndBreathing();
    }
    view->HandlePostEffect_GaussianBlur(scoped);
  }
  EngineNotifications::RaiseFightingPanelState(scoped ? 1 : 0);
  if (playerCtrl->sightCtrl) playerCtrl->sightCtrl->HandleUIVisable(scoped);
  if (CameraWeapon* const gunView = playerCtrl->WeaponCameraCtrl()) gunView->SetWeaponVisable(!scoped);
  CrossModeChanged(mode);
}
