/*
 * Runs the photo camera through the weapon states, with a callback in place of a bullet. DoShoot
 * stores the callback and locks further shots, OnShoot plays the sound and runs it, and
 * ShootCompleted deals with the lock and the zoom.
 */
#include "game/player/weapons/PhotoCameraCtrl.h"

#include <utility>

#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "game/core/AudioManager.h"
#include "game/core/notifications/GunBtnEnable.h"
#include "game/core/notifications/ShootEnter.h"
#include "game/player/PlayerController.h"

void PhotoCameraCtrl::OnFrame() {
  AdvancePose();
  AdvanceGate();
}

void PhotoCameraCtrl::DoShoot(Action callback) {
  const bool isAtRest = CurState() == State::Idle || CurState() == State::Open;
  // A refused shot drops its callback: it is neither stored nor run later.
  if (!playerCtrl->IsAlive() || !isAtRest || CurBulletNum <= 0 || !isAtkable) return;
  shootCallback = std::move(callback);
  EngineNotifications::RaiseShootEnter();
  if (lsGun) EngineNotifications::RaiseGunBtnEnable(false);
  isAtkable = false;
  OnShoot();
}

void PhotoCameraCtrl::OnShoot() {
  ChangeState(State::Fire);
  AudioManager::Instance().PlayGunShootAudio(shootAudioIndex);
  // The member is emptied before the call, so each callback runs once and may itself store a new
  // one.
  if (const Action callback = std::exchange(shootCallback, {})) callback();
}

void PhotoCameraCtrl::ShootCompleted() {
  if (CurBulletNum == 0) {
    isAtkable = true;
  } else {
    atkTimer = 0;
  }
  // The zoom may have gone down during the shot.
  if (!CheckOpenAgain()) SetCross(0);
}

void PhotoCameraCtrl::UpdateScopeTexture() {
  // Without a screen nothing is captured at all.
  const std::shared_ptr<Texture> picture = smr ? playerCtrl->CaptureCamera() : nullptr;
  if (!picture) return;
  smr->OwnMaterial().SetShader("Screen");
  smr->OwnMaterial().SetTexture("_MainTex", picture);
}
