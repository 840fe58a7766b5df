/*
 * Sends a rocket where another weapon would send a bullet. `LogicShoot` takes the direction of the
 * shot and passes it on, at once or after a delay, to `Launch`, which hides the model rockets,
 * turns the direction into a distant point and hands that to `PlayerMissileCtrl` with the
 * launcher's settings. A reload brings the model rockets back.
 */
#include "game/player/weapons/rockets/RPGCtrl.h"

#include "engine/audio/AudioMixer.h"
#include "engine/render/Camera.h"
#include "game/core/AudioManager.h"
#include "game/core/notifications/RPGLockTarget.h"
#include "game/effects/EffectManager.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/rockets/PlayerMissileCtrl.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

constexpr float kAimedDistance = 500;
constexpr float kNextRocketShowsAfter = 0.5f;  // seconds of the reload: the hand is out of sight then

constexpr char kLaunchFlash[] = "143";
constexpr float kLaunchFlashScale = 0.4f;
constexpr float kLaunchFlashSeconds = 1.5f;

}  // namespace

void RPGCtrl::LogicShoot(const Ray& ray, LayerMask /*mask*/) {
  if (createMissileDelay <= 0) return Launch(ray.direction);
  // The ray is copied, since the reference may be gone when the task runs. The direction stays
  // that of the trigger, but the camera's position is read at the launch.
  After(Wait::Seconds(createMissileDelay), [this, ray] { Launch(ray.direction); });
}

void RPGCtrl::Launch(Vec3 direction) {
  SetVirtualMissilesVisable(false);
  // A rocket without a target turns to this point, 500 units from the camera along the line of
  // sight.
  const Vec3 point = playerCtrl->playerCamera->Object().Position() + Normalize(direction) * kAimedDistance;
  PlayerMissileCtrl::Launch(missileSetting, weaponProperty, missileParam, target.Get(), point);
  AudioManager::Instance().PlayGunShootAudio(shootAudioIndex);
  Audio().MakeWay();
  CreateMuzzleFire();
}

void RPGCtrl::CreateMuzzleFire() {
  if (!fireContainer) return;
  EffectManager::Instance().PlayEffect(kLaunchFlash, nullptr, fireContainer->Position(), fireContainer->Angles(),
                                       kLaunchFlashScale, kLaunchFlashSeconds);
}

void RPGCtrl::OnReload() {
  WeaponController::OnReload();
  After(Wait::Seconds(kNextRocketShowsAfter), [this] { SetVirtualMissilesVisable(true); });
}

void RPGCtrl::CrossModeChanged(AimMode newMode) {
  // With the lock in use, a return to the normal view drops the target and tells the listeners so.
  if (!WeaponManager::Instance().applyRPGLock || newMode != AimMode::Normal) return;
  target = nullptr;
  EngineNotifications::RaiseRPGLockTarget(nullptr);
}

void RPGCtrl::SetVirtualMissilesVisable(bool visible) {
  for (const Ref<SceneObject>& rocket : missileSetting.virtualModelList) {
    if (rocket) rocket->SetActive(visible);
  }
}
