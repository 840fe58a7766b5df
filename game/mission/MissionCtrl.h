#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/scene/SceneObject.h"
#include "game/core/MissionState.h"
#include "game/core/NotificationArguments.h"
#include "game/mission/MissionCaption.h"
#include "game/mission/MissionEarnings.h"
#include "game/mission/MissionRules.h"
#include "game/mission/Payout.h"
#include "game/progression/CardEntity.h"
#include "game/ui/PanelName.h"

class CameraDeath;
class CameraKill;
class IVehicle;
class MissionJudgeController;
class PlayerController;
class PropBase;
struct BulletFlight;
struct MissionEvent;
enum class PanicLevel;

// The base of every mode's controller, and the hub of a running mission: it owns the state, knows who is on stage and
// who has died, and holds the settings that sight, gun and windows read. One sits on the root of each mission, so it
// is created before the people and props that register with it. The mode moves the state; this base only takes
// it from play to a verdict.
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
  Ref<PlayerController> playerCtrl;  // read it through PlayerCtrl
  // What the judge goes by, in a mission that has one.
  std::vector<PassElement> passElements;
  std::vector<FailElement> failElements;
  // Whether the mission has such a camera; one of the list's templates is drawn at the start. The mode then
  // keeps in these flags through which camera a pass would go now.
  bool showKillCam = false;
  bool showDeathCam = false;
  std::vector<Ref<SceneObject>> lstCamKill;
  std::vector<Ref<SceneObject>> lstCamDeath;
  bool autoGps = false;              // props show their GPS tip as soon as play begins
  float missionTime = 0;             // the seconds left, counted down by the mode; 0 for no limit
  float settlementIntervalPass = 2;  // seconds from the verdict to its window
  float settlementIntervalFail = 2;
  bool UseBallistics = false;  // bullets drop
  bool ShowAimHelper = false;
  float Wind = 0;
  float windScale = kDefaultWindScale;  // read it through WindScale
  float DistanceScale = 8;              // from the zoom to the sight's read-out of distance
  bool _applyCustomFog = false;
  Color _fogColor{0.5f, 0.5f, 0.5f, 1};
  float _fogStartDistance = 0;
  float _fogEndDistance = 50;

  // ---- While it runs

  Ref<MissionJudgeController> JudgeCtrl;  // absent until `AddJudge`
  Ref<CameraKill> cameraKill;             // absent before the start, and in a mission without one
  Ref<CameraDeath> cameraDeath;
  int HeadKillNum = 0;
  int PropKillNum = 0;  // kills by the environment
  int ShootBulletNum = 0;
  int MissionKillNum = 0;
  bool GpsEquiped = false;  // the player has used a GPS in this mission
  std::shared_ptr<CardEntity> CardEquiped;
  Payout payout;  // of a win, from its verdict on

  // In the order of their coming, each once; changed only through the calls below. A member may have been destroyed.
  // Whoever hits or triggers the members walks a copy.
  std::vector<Ref<NpcController>> AllNpcList;
  std::vector<Ref<NpcController>> DieNpcList;
  std::vector<Ref<IBehaviorAble>> DieBehaviorAbleList;  // people and vehicles
  std::vector<Ref<IBehaviorAble>> ArrivedBehaviorAbleList;
  std::vector<Ref<IVehicle>> AllVehicleList;
  std::vector<Ref<PropBase>> AllPropList;

  // A mode that overrides these calls them too.
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  MissionState CurMissionState() const { return curMissionState; }
  // The only way to move the mission on; raises `MissionStateChanged`, whose listeners may move it on again.
  void SetCurMissionState(MissionState state);

  // Null when there is no player.
  PlayerController* PlayerCtrl() const;
  bool CheckPlayerPhoto() const;
  float WindScale() const { return windScale == 0 ? kDefaultWindScale : windScale; }

  void RegisterNpc(NpcController* npc);
  // For one who leaves the stage. A dead or arrived actor stays so for the judges.
  void RemoveNpc(NpcController* npc);
  void RegisterVehicle(const Ref<IVehicle>& vehicle);
  void RegisterProp(const Ref<PropBase>& prop);
  // Counts the kill by the actor's last hit. Call it before raising `BehaviorAbleDie`.
  void RegisterBehaviorAbleDie(IBehaviorAble* actor);
  void RegisterBehaviorAbleArrived(IBehaviorAble* actor);

  // Null for one who is on foot.
  IVehicle* GetVehicle(const NpcController& npc) const;

  // Offers the panic to everybody alive within the radius, except the source.
  virtual void CreatePanic(Vec3 position, float radius, PanicLevel level, const SceneObject* source = nullptr);
  // A bullet of the player's flies past those whom it can't harm: the city's people, and a mission's extras.
  void CreateNearMiss(const BulletFlight& bullet);

  // Opens the HUD of the rifle or of the photo camera, and raises that weapon.
  void TakeUpWeapon();
  // Stop and start time for a lesson or an offer over play, whose state stays `Sniping`.
  void PauseGame();
  void UnPauseGame();

  // The equipped card if it is of that kind, else null.
  WeaponTrial* GetWeaponTrial() const;
  FightAddition* GetFightAdd(FightAdditionType type) const;
  SettlementAddition* GetSettlementAdd(SettlementAdditionType type) const;

  virtual std::string GetMissionID() const = 0;
  virtual bool CheckNightScene() const { return false; }
  // Here: by the pass and the fail elements.
  virtual bool CheckKillTarget(const NpcController* npc) const;
  virtual bool CheckProtectTarget(const NpcController* npc) const;
  // Whether the mission's judge waits for this one's death.
  virtual bool CheckTarget(const NpcController* npc) const;
  // With which that person starts. Here: as the level has them.
  virtual float HitPointsOf(const NpcController& npc) const;
  // The harm that his scripted attacks do. Here: what the level has written into the action.
  virtual float AttackOf(const NpcController& /*npc*/, float authored) const { return authored; }
  // The reward code of what he drops as he dies; empty for nothing.
  virtual std::string LootOf(const NpcController& /*npc*/) { return {}; }

  // Here: the mode's title.
  virtual MissionCaption Caption() const;
  // Of a win. Ask before `RecordPass`: a mission that is passed may pay less.
  virtual MissionEarnings Earnings() const { return {}; }
  // Pays a win.
  virtual Payout Pay();
  // Write the result into the player's progress.
  virtual void RecordPass() {}
  virtual void RecordLoss() {}

 protected:
  struct Verdict {
    bool won = false;
    MissionFailType failType = MissionFailType::None;
    std::optional<PhotoFailType> photoFailType{};
  };

  // Called once, when the controller has started and the loading window has gone.
  virtual void Begin() {}
  // In the state `CG`. Behind the curtain that ends it, the state becomes `Briefing`.
  void PlayOpeningCG(int id);
  // From now on `passElements` and `failElements` are judged.
  void AddJudge();
  // The first verdict stands. One that comes before play, or while it stands still, waits until it goes on.
  void Accept(const Verdict& verdict);
  // Moves the state from `Sniping` to `Fail`, or towards `Pass` through the camera that is due.
  virtual void Conclude(const Verdict& verdict);

  // Each films only once: this replaces them with new ones.
  void InitKillOrDeathCamera();

  virtual void HeadKillAdd() { ++HeadKillNum; }
  virtual void PropKillAdd() { ++PropKillNum; }
  virtual void MissionKillAdd() { ++MissionKillNum; }
  virtual void ShootNumAdd() { ++ShootBulletNum; }

  // Each hears the notification of its name.
  virtual void HandleNotifEvent(const MissionEvent& /*event*/) {}
  // Here: what missions that one plays alone have in common. They begin, pause, go on, and have the accounts settled
  // with the verdict; music and sounds follow.
  virtual void MissionStateChangedCallback(MissionState oldState, MissionState curState);
  // The briefing is over, and the level's scripts run.
  virtual void BeginPlay() {}
  virtual PanelName::Id PauseWindow() const;
  virtual void MissionPassCallback() { Accept({.won = true}); }
  virtual void MissionFailCallback(MissionFailType type) { Accept({.failType = type}); }
  virtual void BehaviorAbleDieCallback(IBehaviorAble* /*actor*/, HitType /*hitType*/) {}
  virtual void MissionEntitiesLoadedCallback() {}
  virtual void PhotoPassCallback() {}
  virtual void PhotoFailCallback(PhotoFailType /*type*/) {}

  virtual void PlayMusic() {}
  virtual void PauseMusic();
  virtual void UnPauseMusic();
  virtual void StopMusic();
  virtual void PauseSounds();
  virtual void UnPauseSounds();
  virtual void StopSounds();

  bool settlemented = false;  // the mode sets it when the result is on its way: no verdict counts any more

 private:
  void BeginWhenReady();
  bool IsPlayRunning() const;
  void LeaveMissionCallback();
  void EnterLoadingCallback(SceneLoadType type);
  void CountKill(const NpcController& npc);
  void Settle(bool won);

  MissionState curMissionState = MissionState::None;
  bool started = false;
  bool entitiesLoaded = false;
  bool begun = false;
  std::optional<Verdict> heldVerdict;
  Tracked interruption;

  DESCRIBE(MissionCtrl, (Component), passElements, failElements, PlayerContainer, NpcContainer, playerCtrl, showKillCam,
           lstCamKill, showDeathCam, lstCamDeath, autoGps, missionTime, settlementIntervalPass, settlementIntervalFail,
           UseBallistics, ShowAimHelper, Wind, windScale, DistanceScale, _applyCustomFog, _fogColor, _fogStartDistance,
           _fogEndDistance)
};
