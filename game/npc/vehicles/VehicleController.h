#pragma once

#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/combat/PanicLevel.h"
#include "game/core/MissionState.h"
#include "game/data/VehicleCategory.h"
#include "game/npc/IBehaviorAble.h"
#include "game/npc/IVehicle.h"

class Animator;
class EffectController;
class AudioSource;
class HighlightingCtrl;
class NpcController;
class Rigidbody;
class VehicleModelController;
struct MissionEvent;
struct VehicleEntity;

// A car, boat, helicopter, paraglider or train of a mission. Scripted actions drive it like a person, and seat people
// in it; those who are placed below it ride from the start:
//
//   <object name="Car"><VehicleController entityId="106" curDriver="Driver"/><object name="Driver" .../></object>
//
// It dies of explosions, of a shot into its tank and of its driver's death, and takes all who ride with it.
class VehicleController : public Component, public IBehaviorAble, public IVehicle {
 public:
  std::string entityId = "103";  // of the Vehicle table
  bool modelRandom = true;       // on a route that starts over, it comes back as another of its kind
  std::string defaultAnimId = "101";
  float moveSpeed = 5;
  float rotateSpeed = 6;
  float keepDistance = 0.5f;   // so near, it has arrived
  bool leansOnSlopes = false;  // its nose points where it goes, up or down, and it jolts down stairs
  bool isForetold = false;     // one sees the last target before it runs over him
  float maxHp = 100;
  bool invincible2All = false;
  bool invincible2Player = false;  // to his rockets
  Ref<SceneObject> container;      // the parent of those who ride; without one, its own object
  Ref<SceneObject> curDriver;
  PanicLevel panicLevel = PanicLevel::None;  // around a paraglider that bursts
  float panicRadius = 0;

  float curHp = 100;
  VehicleCategory category = VehicleCategory::None;  // from its start on
  Ref<VehicleModelController> vehicleModelCtrl;      // absent before its start, and when its model is missing

  void OnStart() override;
  void OnStep() override;
  void OnLateFrame() override;
  void OnSolidContact(Collider& other) override;

  // ---- IBehaviorAble
  SceneObject& CurTransform() const override { return Object(); }
  const std::string& Name() const override { return Object().name; }
  bool IsAlive() const override { return curHp > 0; }
  // The family of the id says whether it stands or moves.
  void ChangeAnim(const std::string& animId) override;
  std::string DefaultAnim(StateID state) const override;
  bool ReachTarget(Nearness nearness, Vec3 target) const override;
  bool ReachTarget(Vec3 target) const;  // in all three directions
  void LookAtTarget(Turning turning, Vec3 target) override;
  void SetShadowVisable(bool visible) override;
  float CurMoveSpeed() const override { return curMoveSpeed; }
  void SetCurMoveSpeed(float speed) override { curMoveSpeed = speed; }
  float CurRotateSpeed() const override { return rotateSpeed; }
  HitType CurHitType() const override { return curHitType; }
  void SetCurHitType(HitType type) override { curHitType = type; }
  ActionBase* CurAction() const override { return curAction.Get(); }
  void SetCurAction(ActionBase* action) override;

  // ---- IVehicle
  // Only damage and kind count. A blow that it survives stops it, until it is given a moving animation again.
  void OnHit(const Blow& blow) override;
  // A person who drives gets the driver's place, whatever the seat says.
  void AddBehaviorAble(SceneObject& passenger, const VehicleSeat& seat) override;
  bool Carries(const SceneObject& passenger) const override;
  float CruiseSpeed() const override { return moveSpeed; }
  void ChangeModelRandom() override;

  // Hands a passenger back to the mission, where he is.
  void RemoveBehaviorAble(SceneObject& passenger);
  // A person who rides tells it that he has died. One who has left his seat falls overboard, unless he drives.
  enum class Corpse { Seated, Loose };
  void OnRiderDied(NpcController& rider, Corpse corpse);
  bool IsCar() const { return category == VehicleCategory::车辆; }
  // Whether it holds the dead who sit in it.
  bool HasSeats() const { return !IsParaglider(); }
  // A ship is rather a place than something that its people have about them.
  bool IsPlace() const;
  bool CheckDriver(const SceneObject& passenger) const;
  bool CheckPlayer() const;
  // A car hides its people, and wears the outline of the first living one whom the GPS has found.
  void HandleGpsEffect();

 private:
  // VehicleController.cpp
  void UpdateModel();
  void LeanOnSlope();
  void Jolt(float metres, float seconds);
  void PlayAudio();
  Animator* ModelAnimator() const;
  void MissionStateChangedCallback(MissionState oldState, MissionState state);
  bool IsParaglider() const { return category == VehicleCategory::滑翔伞; }

  // VehicleControllerSeats.cpp
  SceneObject& Cabin() const { return container ? *container : Object(); }
  std::vector<NpcController*> Riders() const;
  void BoardThoseAboard();
  void Board(SceneObject& passenger);
  void SeatDriver();
  void FallOver();
  void HandleNotifEvent(const MissionEvent& event);

  // VehicleControllerWreck.cpp
  void OnDead();
  void Burst();
  void OnUnControl();
  Routine BurnOut();
  Routine LeaveSootWhereItLies();
  void FallIntoWater();

  const VehicleEntity* entity = nullptr;
  Ref<Rigidbody> rigidbody;
  Ref<AudioSource> audioSource;
  Ref<HighlightingCtrl> hlCtrl;
  Ref<SceneObject> shadow;
  Ref<ActionBase> curAction;
  std::vector<Ref<SceneObject>> behaviorAblePool;  // who rides, in the order of boarding
  float curMoveSpeed = 0;
  Vec3 placeBefore;  // in the last frame
  float speedBefore = 0;
  float slope = 0;      // degrees down
  float tilt = 0;       // and more than that, as its tail leaps
  float tiltSpeed = 0;  // degrees a second
  float wayToJolt = 0;  // metres
  HitType curHitType = HitType::None;
  Ref<EffectController> fire;  // of a wreck
  std::vector<Ref<EffectController>> firesInWindows;
  float unCtrlTimeLeft = 0;  // of the push that throws a wreck off its way
  bool isCrash = false;

  DESCRIBE(VehicleController, (Component), entityId, modelRandom, defaultAnimId, moveSpeed, rotateSpeed, keepDistance,
           leansOnSlopes, isForetold, maxHp, invincible2All, invincible2Player, container, curDriver, panicLevel,
           panicRadius)
};
