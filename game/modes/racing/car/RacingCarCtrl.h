#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/scene/SceneObject.h"
#include "game/core/MissionState.h"
#include "game/modes/racing/car/CameraRacing.h"
#include "game/modes/racing/car/RunningMode.h"
#include "game/modes/racing/car/Steering.h"

class AudioSource;
class RacingObstacleCtrl;
class RacingObstacleSpringboard;
class RacingPlayerCtrl;
class RacingZombieCtrl;
class Renderer;
class Rigidbody;
struct RacingCarEntity;

// The player's car. It drives itself along z; the player steers, and fires a burst when the energy is full. Each step
// sets its body down a little further on: the simulation only finds what it touches (RacingCarCtrlContacts.cpp), and
// takes over the wreck. Speeds are metres a second.
class RacingCarCtrl : public Component {
 public:
  enum class CarState { Waiting, Running, Jumping, Dead };
  enum class HurtType { Obstacle, Zombie, Rail };
  using RunningMode = ::RunningMode;
  using Dir = Steering::Dir;

  static constexpr float kRoadHalfWidth = 10;

  // ---- Of its row and level, from `Init` on

  float MaxSpeed = 60;  // cruising
  float HorizontalSpeed = 16;
  float BurstDuration = 3;
  float maxHp = 0;

  // ---- Authored

  float MinSpeed = 30;  // to which steering and coasting slow it
  float MaxSpeedBurst = 90;
  float Acceleration = 30;
  float AccelerationBurst = 200;
  float DecelerationBurst = 100;
  float DecelerationRotate = 5;
  float MaxRotateAngle = 15;
  Curve RotateCuver{{-1, -1}, {1, 1}};  // from the steering's offset to its effect

  int maxEnergy = 100;
  float energyRecoveryInterval = 1;  // seconds for a point
  int energyKillZombie = 5;
  float hurtDuration = 3;  // for so long after an obstacle it flashes, and the next does no harm
  float hurtEffectInterval = 0.15f;

  std::vector<Ref<SceneObject>> BurstFireShowParticals;  // effects that play in a burst
  std::vector<Ref<SceneObject>> BurstFireHideParticals;  // and after one
  std::vector<Ref<Renderer>> meshs;                      // what flashes
  Ref<SceneObject> CarShadow;
  Ref<SceneObject> playerContainer;
  Ref<SceneObject> teammateContainer;
  std::vector<Ref<SceneObject>> AttachPoints;  // where zombies cling: the first half on the left

  // ---- While it drives

  CarState State = CarState::Waiting;
  RunningMode runningMode = RunningMode::Normal;
  Vec3 Speed;
  float curHp = 0;
  int curEnergy = 0;
  std::vector<Ref<RacingZombieCtrl>> attachZombiesPool;  // one for each attach point; a zombie enters itself

  void OnCreate() override;
  void Init(const RacingCarEntity& row);
  void OnStep() override;
  void OnFrame() override;
  void OnTriggerContact(Collider& other) override;
  void OnSolidContact(Collider& other) override;

  void ChangeState(CarState state);
  void EngineStart() { ChangeState(CarState::Running); }
  // Sets the wreck back on the road, whole.
  void OnRevival();
  bool IsDriving() const { return State == CarState::Running || State == CarState::Jumping; }
  bool ScrapesRail() const;
  // The winner throws it round until it stands.
  bool IsSkidding() const { return spin > 0 && Speed.z > 0; }
  // From a crash, for a moment in which nothing else can hurt it.
  bool IsReeling() const { return inHurtState; }

  // A turn lasts until the next of these calls, a jump or a pause.
  void TurningLeft();
  void TurningRight();
  void StopTurning() { steering.input = Dir::Forward; }
  const Steering& CurSteering() const { return steering; }

  bool IsBursting() const { return runningMode == RunningMode::Burst; }
  bool CheckBurstReady() const;
  void ChangeRunningMode(RunningMode mode);
  void AddEnergy(int amount);
  void IncreaseMaxSpeed(float value, float speedLimit);

  void OnHurt(float hurt, HurtType type);

  // The first free place on the zombie's side; -1 when that side is full.
  int GetAttachPoint(const RacingZombieCtrl& zombie) const;
  // Only lets go of it.
  void ShakeDownZombie(RacingZombieCtrl& zombie);

 private:
  struct Jump {
    Curve height;
    Curve rise;
    float angle = 0;
    float landingTime = 0;
    float time = 0;
    bool hasLanded = false;
  };

  void MissionStateChangedCallback(MissionState oldState, MissionState state);
  void SeatCrew();
  void PoseDriver() const;
  void StepSteering();
  void StepOnRoad();
  void StepAlongRail();
  void StepSpin();
  void StepInAir();
  void StepBurst();
  void StepAfterBurst();
  void RecoverEnergy();
  void Flash();
  void ShowHurt(bool hurt);
  void ShowBurstFire(bool show, bool hide) const;
  void Die();
  static void Shake(CameraRacing::ShakeLevel level);

  // RacingCarCtrlContacts.cpp
  void RunOver(RacingZombieCtrl& zombie);
  void TakeOff(const RacingObstacleSpringboard& springboard);
  Routine HangInAir();
  void Land();
  void Crash(const RacingObstacleCtrl& obstacle);
  void BlowUp(const RacingObstacleCtrl& obstacle);
  void ShakeDownZombies();
  // The id of the text that fits how it was wrecked.
  std::string AdviceAfterLoss() const;

  const RacingCarEntity* carEntity = nullptr;
  Ref<RacingPlayerCtrl> playerCtrl;
  Ref<Rigidbody> m_Rigidbody;
  Ref<AudioSource> audioSourceNormal;
  Ref<AudioSource> audioSourceBurst;
  Vec3 originPos;
  float massDefault = 0;

  Steering steering;
  Jump jump;
  float spin = 0;         // of the winner's car, 0 to 1
  bool keepBurst = true;  // else the burst is spent, and the car slows down
  float burstTimer = 0;
  float energyTimer = 0;
  float railTimer = 0;
  std::map<HurtType, float> damage;  // hit points that each has cost
  float secondsSteered = 0;
  bool inHurtState = false;
  float hurtTimer = 0;
  std::vector<Ref<RacingZombieCtrl>> hitedZombiesPool;

  DESCRIBE(RacingCarCtrl, (Component), MinSpeed, MaxSpeedBurst, Acceleration, AccelerationBurst, DecelerationBurst,
           DecelerationRotate, MaxRotateAngle, RotateCuver, maxEnergy, energyRecoveryInterval, energyKillZombie,
           hurtDuration, hurtEffectInterval, BurstFireShowParticals, BurstFireHideParticals, meshs, CarShadow,
           playerContainer, teammateContainer, AttachPoints)
};
