#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/core/MissionState.h"
#include "game/progression/CardEntity.h"

class CameraDeath;
class CameraKill;
class IBehaviorAble;
class IVehicle;
class NpcController;
class PlayerController;
class PropBase;
struct BulletFlight;
enum class PanicLevel;

// A running mission, as everybody on its stage knows it: its state, who is there and who has died, and the settings
// that sight, gun and windows read. One sits on the root of each mission, so it is created before the people and props
// that register with it. Its `MissionDirector` leads it.
class MissionCtrl : public Component {
 public:
  static constexpr float kDefaultWindScale = 0.1f;

  // `GameController::missionCtrl`; null outside missions.
  static MissionCtrl* Current();
  // None outside missions.
  static MissionState CurrentState();
  static bool IsSniping() { return CurrentState() == MissionState::Sniping; }

  // ---- Authored

  Ref<SceneObject> PlayerContainer;  // when unset, the child "Player-Container"
  Ref<SceneObject> NpcContainer;     // when unset, the child "Npc-Container"
  // Whether the mission has such a camera; one of the list's templates is drawn at the start. The mode then
  // keeps in these flags through which camera a pass would go now.
  bool showKillCam = false;
  bool showDeathCam = false;
  std::vector<Ref<SceneObject>> lstCamKill;
  std::vector<Ref<SceneObject>> lstCamDeath;
  Ref<SceneObject> backdrop;   // the last picture has it behind the dead, if that can be
  Ref<SceneObject> keepsake;   // likewise a copy of it beside him
  bool autoGps = false;        // props show their GPS tip as soon as play begins
  float missionTime = 0;       // the seconds left, counted down by the mode; 0 for no limit
  bool UseBallistics = false;  // bullets drop
  bool ShowAimHelper = false;
  float Wind = 0;
  float windScale = kDefaultWindScale;  // read it through WindScale
  float DistanceScale = 8;              // from the zoom to the sight's read-out of distance

  // ---- While it runs

  Ref<CameraKill> cameraKill;  // absent before the start, and in a mission without one
  Ref<CameraDeath> cameraDeath;
  int HeadKillNum = 0;
  int PropKillNum = 0;  // kills by the environment
  int ShootBulletNum = 0;
  int MissionKillNum = 0;
  bool GpsEquiped = false;  // the player has used a GPS in this mission
  std::shared_ptr<CardEntity> CardEquiped;

  // In the order of their coming, each once; changed only through the calls below. A member may have been destroyed.
  // Whoever hits or triggers the members walks a copy.
  std::vector<Ref<NpcController>> AllNpcList;
  std::vector<Ref<NpcController>> DieNpcList;
  std::vector<Ref<IBehaviorAble>> DieBehaviorAbleList;  // people and vehicles
  std::vector<Ref<IBehaviorAble>> ArrivedBehaviorAbleList;
  std::vector<Ref<IVehicle>> AllVehicleList;
  std::vector<Ref<PropBase>> AllPropList;

  // A subclass that overrides it calls it too.
  void OnCreate() override;

  MissionState CurMissionState() const { return curMissionState; }
  // The only way to move the mission on; raises `MissionStateChanged`, whose listeners may move it on again.
  void SetCurMissionState(MissionState state);

  float WindScale() const { return windScale == 0 ? kDefaultWindScale : windScale; }

  void RegisterNpc(const Ref<NpcController>& npc);
  // For one who leaves the stage. A dead or arrived actor stays so for the judges.
  void RemoveNpc(const Ref<NpcController>& npc);
  void RegisterVehicle(const Ref<IVehicle>& vehicle);
  void RegisterProp(const Ref<PropBase>& prop);
  void RegisterBehaviorAbleArrived(const Ref<IBehaviorAble>& actor);
  // Counts the kill by the actor's last hit. Call it before raising `BehaviorAbleDie`.
  virtual void RegisterBehaviorAbleDie(IBehaviorAble* actor) = 0;

  // Stop and start time for a lesson or an offer over play, whose state stays `Sniping`.
  void PauseGame();
  void UnPauseGame();

  // The equipped card if it is of that kind, else null.
  WeaponTrial* GetWeaponTrial() const;
  FightAddition* GetFightAdd(FightAdditionType type) const;
  SettlementAddition* GetSettlementAdd(SettlementAdditionType type) const;

  // Null when there is no player.
  virtual PlayerController* PlayerCtrl() const = 0;

  // Offers the panic to everybody alive within the radius, except the source.
  virtual void CreatePanic(Vec3 position, float radius, PanicLevel level, const SceneObject* source = nullptr) = 0;
  // A bullet of the player's flies past those whom it can't harm: the city's people, and a mission's extras.
  virtual void CreateNearMiss(const BulletFlight& bullet) = 0;
  // What else moves in the city, and may hide somebody. Null where nothing does.
  virtual const SceneObject* CityAround() const = 0;

  virtual std::string GetMissionID() const = 0;
  virtual bool CheckNightScene() const = 0;
  virtual bool CheckKillTarget(const NpcController* npc) const = 0;
  virtual bool CheckProtectTarget(const NpcController* npc) const = 0;
  // Whether the mission's judge waits for this one's death.
  virtual bool CheckTarget(const NpcController* npc) const = 0;
  // Whom and what is still to be killed or set off for a win, and who has to arrive. Stage hands among those tell what
  // follows from the rest.
  virtual std::vector<Ref<SceneObject>> LastTargets() const { return {}; }
  // Whether a picture has shown that person up, who need not hide his face any more.
  virtual bool IsShownUp(const NpcController& npc) const = 0;
  // With which that person starts.
  virtual float HitPointsOf(const NpcController& npc) const = 0;
  // The harm that his scripted attacks do. `authored` is what the level has written into the action.
  virtual float AttackOf(const NpcController& npc, float authored) const = 0;
  // The reward code of what he drops as he dies; empty for nothing.
  virtual std::string LootOf(const NpcController& npc) = 0;

 private:
  MissionState curMissionState = MissionState::None;
  Tracked interruption;

  DESCRIBE(MissionCtrl, (Component), PlayerContainer, NpcContainer, showKillCam, lstCamKill, showDeathCam, lstCamDeath,
           backdrop, keepsake, autoGps, missionTime, UseBallistics, ShowAimHelper, Wind, windScale, DistanceScale)
};
