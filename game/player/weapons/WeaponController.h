#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/LayerMask.h"
#include "game/core/IAnimListener.h"
#include "game/player/cameras/BreathingSetting.h"
#include "game/player/cameras/RecoilSetting.h"
#include "game/player/weapons/AimMode.h"
#include "game/player/weapons/PoseTransition.h"
#include "game/player/weapons/WeaponState.h"
#include "game/progression/weapons/WeaponData.h"

class Animator;
class GunEffect;
class NpcController;
class PlayerController;
struct HitInfo;
struct RayHit;

// The gun in the player's hands, on the root of its model. Three things move it through its states: the HUD's zoom bar,
// the shot, and the ends of its animations and pose transitions.
//
// The HUD keeps the clip's count: it writes `CurBulletNum` inside `ShootEnter` and `ReloadCompleted`.
//
// Set-up is in WeaponController.cpp, states and poses in WeaponControllerStates.cpp, the shot in
// WeaponControllerShot.cpp.
class WeaponController : public Component, public IAnimListener {
 public:
  using State = WeaponState;
  using Action = std::function<void()>;
  using HitInfos = std::vector<std::shared_ptr<HitInfo>>;

  // The zoom bar lifts the scope above this value, and puts it down below.
  static constexpr float kLiftThreshold = 0.05f;

  inline static Event<float> Reloading;  // how far it is, 0 to 1

  // ---- Authored

  int shootAudioIndex = 0;  // in the audio manager's list of shots
  int muffledAudioIndex = 0;
  bool lsGun = false;  // a bolt cycle follows every shot
  bool bulletPenetrate = true;
  float atkInterval = 0;  // seconds from the end of a shot to the next; not for guns with a bolt
  float bulletDmgRadius = 1.5f;
  Ref<SceneObject> bulletBornPoint;  // where tracers start outside the scope
  Ref<SceneObject> muzzlePoint;      // holds the muzzle or muffler
  Ref<SceneObject> firePoint;        // of the flash; when absent, that of the muzzle
  Ref<SceneObject> scopePoint;       // holds the scope
  Ref<Animator> animWeapon;
  Ref<GunEffect> gunEffect;
  TransInfo readyTrans;  // lowered, before the mission begins
  TransInfo idleTrans;
  TransInfo liftTrans;
  TransInfo moveTrans;  // walking
  BreathingSetting breathingSetting;
  RecoilSetting recoilSetting;

  // ---- Set by Init

  Ref<PlayerController> playerCtrl;
  std::shared_ptr<WeaponData> weaponData;
  const WeaponEntity* weaponEntity = nullptr;
  std::shared_ptr<UpgradeData> upgradeData;
  WeaponProperty weaponProperty;  // this mission's own, with the lead role's buff

  int BulletAmount = 100000;  // the mission's budget: N allows N - 1 shots
  int CurBulletNum = 0;
  // Each runs once, when the gun next comes to rest at the hip or at the eye.
  Action idleCallback;
  Action openCallback;

  void Init(PlayerController& player, std::shared_ptr<WeaponData> data);

  // ---- What the player does

  // The zoom bar, 0 to 1. During a reload or bolt cycle it is only noted: the scope follows afterwards.
  void SetCross(float value);
  // The fire button and the space bar: a shot, unless play has stopped or is over.
  void PullTrigger();
  // `callback` runs when the shot is seen, and never if it is refused.
  virtual void DoShoot(Action callback = {});
  void DoReload();
  void HandleNightVision();

  // ---- What the mission does

  void Ready2Idle();
  void Idle2Move();

  // For trying how a scope sits: hangs the model for that magnification, 2, 3, 4, 6, 8 or 16, in place of its own.
  void CreateScope(int zoomLevel);

  // ---- Queries

  State CurState() const { return state; }
  AimMode Mode() const { return mode; }
  bool IsOpen() const { return isOpen; }
  bool IsFire() const { return state == State::Fire; }
  // Also while the scope is still going down for it.
  bool IsReloading() const { return isReload; }
  bool IsMuffled() const { return upgradeData && upgradeData->hasMuffler(); }
  bool InReload() const { return state == State::Reload; }
  bool CheckOpenAgain() const { return curValue > kLiftThreshold; }
  int CurClipSize() const { return ToInt(weaponProperty.clipSize); }
  float GetWeaponReloadTime() const { return weaponProperty.reloadTime; }
  bool CheckBulletInfinity() const;
  Vec3 GetFireLineStartPos() const;
  // The last blow of the last shot on a target to be killed, in a PVP match on anybody; null when there was none.
  std::shared_ptr<HitInfo> GetLastNpcHitInfo() const;
  // Whom the last shot has killed.
  std::vector<NpcController*> LastVictims() const;
  // Likewise on a scene prop.
  std::shared_ptr<HitInfo> GetLastPropHitInfo() const;
  virtual void CreateMuzzleFire();

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;
  void OnAnimStart(int stateId) override;
  void OnAnimUpdate(int stateId, float progress) override;
  void OnAnimEnd(int stateId) override;

 protected:
  // The ray, its records, panic, damage and effects.
  virtual void LogicShoot(const Ray& ray, LayerMask mask);
  // What is seen of the shot: animation and recoil. It waits for the kill camera.
  virtual void OnShoot();
  virtual void ShootCompleted();
  virtual void OnReload();
  virtual void CrossModeChanged(AimMode /*newMode*/) {}
  virtual bool CheckBulletBomb() const;
  virtual void CreateBulletBombEffect(Vec3 point);

  // The three steps of `LogicShoot`: what lies on the ray, nearest first; the blows for it; all that follows from
  // these.
  static std::vector<RayHit> CastBullet(const Ray& ray, LayerMask mask);
  HitInfos RecordHits(const std::vector<RayHit>& hits) const;
  void Discharge(const Ray& ray, const std::vector<RayHit>& hits, const HitInfos& records);

  void AdvancePose();
  void AdvanceGate();
  void ChangeState(State newState);
  void CreatePanic(const HitInfos& records) const;
  void CreateNearMiss(const Ray& ray, const HitInfos& records) const;
  void SetAnimSpeed(float speed);

  Action shootCallback;           // run once by OnShoot
  bool isAtkable = true;          // the gate of the rate of fire is open
  std::optional<float> atkTimer;  // while the wait after a shot runs

 private:
  void EnterIdle();
  void EnterReload();
  void EnterLS();
  bool IsBusy() const { return waitReload || waitLS || isReload || isLS; }
  void LiftUp();
  void PutDown();
  void StartAim(const TransInfo& start, const TransInfo& end);
  void ArriveAt(const TransInfo& pose);
  void SetCrossMode(AimMode newMode);
  void SetIdleFrame(bool still);
  void ForEachAnimator(const std::function<void(Animator&)>& call) const;
  void CreateWeaponLight();
  void FitAnimationSpeeds();

  void CalculateDamage(const HitInfos& records);
  void OnBulletRadiusDmg(Vec3 point, const HitInfos& directHits);
  float BulletDamage() const;

  State state = State::Idle;
  AimMode mode = AimMode::Normal;
  float curValue = 0;  // of the zoom bar
  bool isOpen = false;
  bool waitLS = false;  // due after the current shot
  bool waitReload = false;
  bool isLS = false;  // running, or waiting for the scope to be down
  bool isReload = false;
  bool nightVisionOpen = false;
  std::optional<PoseTransition> transition;

  Ref<Animator> animArm;
  float defaultAnimSpeed = 1;
  Ref<SceneObject> scopeBornPoint;  // where tracers start while the scope is up
  Ref<SceneObject> light;
  HitInfos lstHitInfo;

  DESCRIBE(WeaponController, (Component), shootAudioIndex, muffledAudioIndex, lsGun, bulletPenetrate, atkInterval,
           bulletDmgRadius, bulletBornPoint, muzzlePoint, firePoint, scopePoint, animWeapon, gunEffect, readyTrans,
           idleTrans, liftTrans, moveTrans, breathingSetting, recoilSetting, CreateScope)
};
