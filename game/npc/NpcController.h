#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/combat/Blow.h"
#include "game/combat/PanicLevel.h"
#include "game/core/IAnimListener.h"
#include "game/core/MissionState.h"
#include "game/data/NpcType.h"
#include "game/npc/DiePosture.h"
#include "game/npc/IBehaviorAble.h"
#include "game/npc/IMonitored.h"
#include "game/npc/INpcMarks.h"
#include "game/npc/MonitorTargetInfo.h"
#include "game/npc/machine/NpcFSMMgr.h"

class Animator;
class EffectController;
class HighlightingCtrl;
class HumanSkeleton;
class NpcEquip;
class NpcGun;
class NpcModelController;
class VehicleController;
struct MissionEvent;
struct NpcEntity;
enum class HumanBone;

// A person of a mission: bystander, target, guard, boss or teammate. A level places one in a line,
//
//   <object name="Guard" template="Npc/Person" position="4 0 12"><NpcController npcEntityId="104"
//   propId="102"/></object>
//
// and its scripted actions drive it. Body, shadow and equipment are made at its start. Each person needs a name of its
// own: a shot tells its targets apart by name.
//
// A subclass that decides for itself makes an `npcFSMMgr`, fills in the hooks of its states, and calls `DoLogic`.
class NpcController : public Component,
                      public IBehaviorAble,
                      public IMonitored,
                      public IAnimListener,
                      public NpcStateHooks {
 public:
  using DeathCallback = std::function<void(NpcController&)>;

  struct EquipConf {
    std::string id;  // of the NpcEquip table
    bool show = false;
    std::string param;  // for the piece: the face of a mask

    DESCRIBE(EquipConf, (), id, show, param)
  };

  // The cone on the ground that shows where a guard looks.
  struct ViewElement {
    bool show = false;
    Vec3 pos;
    Vec3 eulerAngle;
    Vec3 scale = Vec3::One;

    DESCRIBE(ViewElement, (), show, pos, eulerAngle, scale)
  };

  // ---- Who it is
  std::string npcEntityId = "101";
  NpcType npcType = NpcType::None;  // None: follows from `propId`
  std::string propId;               // of the NpcProp table: what it holds in the animations that need something
  std::string defaultAnimId = "101";
  std::vector<std::string> defaultEquips;  // of the NpcEquip table
  bool equipsShow = true;                  // whether those are worn from the start
  std::vector<EquipConf> equipConfs;
  bool showShadow = true;
  ViewElement viewElement;
  MonitorTargetInfo monitorInfo;
  bool autoGps = false;  // the car that it rides in is outlined without the GPS
  bool toolMan = false;  // an extra: no bar, no damage numbers, no loot

  // ---- How it moves, in metres a second
  float walkSpeed = 1.5f;
  float runSpeed = 3;
  float climbSpeed = 1;
  float jumpSpeed = 1;
  float rotateSpeed = 8;      // the share of what is left of a turn that a second takes
  float keepDistance = 0.5f;  // so near, it has arrived; never less than this default
  bool lookPlayer = false;    // always faces the player

  // ---- What it notices
  bool ifSearchCorpse = true;
  float viewDistance = 10;
  float viewAngle = 60;   // the cone's whole width
  bool ableWarn = false;  // also notices a corpse that it doesn't look at, within `warnRadius`
  float warnRadius = 3;
  bool keepsStill = false;                           // also beside a bullet, or it would give him away
  PanicLevel affectedPanicLevel = PanicLevel::None;  // the weakest panic that it takes; None: it never panics
  bool ablePanicOverride = false;                    // panics again when a stronger one comes
  bool panicInVehicle = false;
  Vec3 curEffectPanicSource;  // of its last panic

  // ---- How it fights and dies
  float maxHp = 100;
  float curHp = 0;  // filled at its start
  bool invincible2All = false;
  bool invincible2Player = false;
  bool hitByVehicle = false;  // can be run over
  float meleeAtk = 9999;
  Ref<SceneObject> killTarget;  // whom its bullets fly at; the attacking action sets it
  DiePostureElement diePosture;
  std::string dieAnimXRay;         // empty: chosen by the hit
  bool dieHide = false;            // the corpse vanishes after some seconds
  std::optional<Vec3> filmedFrom;  // to whom he shows his front as he falls
  HitPos CurHitPos = HitPos::None;

  // ---- How it falls
  bool isDrop = false;
  std::string dropAnim = "901";
  float dropVelocityMax = 20;
  float dropAceleratedVeocity = 10;
  float dropTimeMax = 5;  // a fall that meets no ground kills after so many seconds

  // ---- Its parts; each is absent before its start, and when its content is missing
  const NpcEntity* npcEntity = nullptr;
  Ref<SceneObject> modelContainer;  // authored; without one the model hangs on the person's own object
  Ref<SceneObject> npcModel;
  Ref<NpcModelController> npcModelCtrl;
  Ref<HumanSkeleton> humanSkeleton;  // only where blood effects were allowed at its start
  Ref<Animator> animator;
  Ref<HighlightingCtrl> hlCtrl;
  Ref<EffectController> rpgLockEffect;  // authored
  Ref<NpcGun> npcGun;
  std::vector<Ref<NpcEquip>> npcEquipList;
  std::string curAnimId;  // empty it to play the same id again

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  // Ticks its state machine, if it has one.
  void DoLogic(float dt);

  // ---- IBehaviorAble
  SceneObject& CurTransform() const override { return Object(); }
  const std::string& Name() const override { return Object().name; }
  // False from the lethal blow on, even while the body waits for the bullet to be seen arriving.
  bool IsAlive() const override { return curHp > 0; }
  void ChangeAnim(const std::string& animId) override;
  // Shows another clip than the one that his script knows of, which may take him back at any time.
  void ShowAnim(const std::string& animId);
  std::string DefaultAnim(StateID state) const override;
  bool ReachTarget(Nearness nearness, Vec3 target) const override;
  void LookAtTarget(Turning turning, Vec3 target) override;
  float CurMoveSpeed() const override { return curMoveSpeed; }
  void SetCurMoveSpeed(float speed) override;
  float CurRotateSpeed() const override { return rotateSpeed; }
  HitType CurHitType() const override { return curHitType; }
  void SetCurHitType(HitType type) override { curHitType = type; }
  ActionBase* CurAction() const override { return curAction.Get(); }
  void SetCurAction(ActionBase* action) override;

  // ---- IMonitored
  const MonitorTargetInfo& GetMonitorInfo() override;
  SceneObject* GetCenterPoint() const override;
  void HandleOutline(bool show) override;
  bool Launched() override { return false; }

  // ---- IAnimListener
  void OnAnimStart(int /*stateId*/) override {}
  void OnAnimUpdate(int stateId, float progress) override;
  void OnAnimEnd(int /*stateId*/) override {}

  // ---- Blows
  // A lethal blow is registered and announced at once. After a bullet the body falls only when the tracer arrives, and
  // a target of the mission not before `RaiseKill`.
  virtual void OnHit(const Blow& dealt);
  // The same, and calls back if that blow was the lethal one.
  void OnHit(const Blow& dealt, const DeathCallback& dieCallback);
  // A blow of all its hit points on that bone, without a push.
  void Succumb(HitType type, HumanBone bone);
  // A dead body leaves its clip and falls as a ragdoll, pushed at that bone.
  void GoLimp(const SceneObject& struck, Vec3 direction, float force);
  // Who has been laid elsewhere also has his pool of blood there.
  void BleedHere();
  // Of his pool there, or below everything.
  float HeightOfBlood(Vec3 place) const;
  // From then on it falls by itself: whoever moved the person would drag it along, through walls and ground.
  bool IsLimp() const;
  void SetInvincible(bool invincible) { invincible2All = invincible; }
  // The harm of a scripted attack that the level has written so; the mission may know better.
  float AttackOf(float authored) const;
  // Ends its action and lets it fall.
  virtual void OnDrop();
  // Takes it out of the mission now, and out of sight a little later.
  void Hide();

  // ---- Panic
  // An offer, which the person may turn down. The dead always do.
  void TryEffectedByPanic(PanicLevel level, Vec3 source);
  bool EffectedPanic() const { return strongestPanic != PanicLevel::None; }
  bool CheckTargetInView(const SceneObject& target) const;
  bool TargetInWarnRadius(const SceneObject& target) const;

  // ---- Riding
  // Null on foot.
  VehicleController* CurVehicle() const { return curVehicle.Get(); }
  // The vehicle calls it: with itself when the person boards, with null when he leaves.
  void HandleVehicleRelation(VehicleController* vehicle);
  bool IsFoundByGps() const { return gpsEffect || autoGps; }

  // ---- Equipment
  // Puts a piece on, or hides one that it wears.
  void HandleEquip(std::string_view equipId, bool isEquip, std::string_view param = {});
  NpcEquip* GetEquipExist(std::string_view equipId) const;
  bool CheckEquipSniperGun() const;
  // The row of the NpcProp table that puts that weapon of the player's catalogue into a hand; empty for none.
  static std::string GetPropIdByWeapon(std::string_view weaponId);
  // Asked whenever a shooting clip comes to its shot. Those clips loop.
  virtual bool TakeShot() { return true; }

  // ---- Its marks on the HUD of the fight. Without one these do nothing.
  NpcMarks marks;
  void ShowAsTarget();  // a marker over its head
  void HideAsTarget();
  void ShowAsAttacker();  // tells the player that he was hurt from here
  // The node of a bone that can be hit; null without a body.
  SceneObject* BoneNode(HumanBone bone) const;
  SceneObject* GetGuidTransformHead() const;

  void SetShadowVisable(bool visible) override;
  void SetViewEffectVisable(bool visible);

 protected:
  enum class Shed { Loose, All };

  virtual void Init();
  virtual void InitHp();
  virtual void LoadModel();
  virtual void InitAction();
  virtual void MissionStateChangedCallback(MissionState oldState, MissionState state);
  // The body falls.
  virtual void OnDead(const Blow& blow);

  // After `LoadModel`: animator, colliders, outline and shadow. It clears away what is left of an earlier life.
  void InitBody();
  // One frame's step of a turn; `speed` is meant like `rotateSpeed`.
  void RotateToTarget(Vec3 target, float speed);
  void ExitAction();
  void UnloadEquips(Shed pieces);

  // The steps of `OnHit`.
  bool Ignores(HitType type) const;
  float DamageOf(const Blow& blow) const;
  void UpdateHpBar(float oldHp);
  void SurviveHit(const Blow& blow);
  void TakeLethalHit(const Blow& blow);
  void ShowDamage(const Blow& blow) const;
  void DieOfBullet(const Blow& blow);
  // Calls back when the player's tracer has flown to the point, unless the person is gone by then.
  void AfterTracer(Vec3 point, std::function<void()> onArrival);
  // The dead body casts no more shadows, and will not bleed.
  void ForgetCorpse();

  bool hasSkeleton = true;  // for the X-ray; one whom no kill camera will film needs none
  std::optional<NpcFSMMgr> npcFSMMgr;
  Ref<SceneObject> shadow;

 private:
  // NpcController.cpp
  void HandleNotifEvent(const MissionEvent& event);
  void RPGLockTargetCallback(NpcController* target);
  void CardUsedCallback();
  void BehaviorAbleDieCallback(IBehaviorAble* dead, HitType type);
  void LogicFall();
  bool IsKillTarget() const;

  // NpcControllerMotion.cpp
  float SpeedOf(StateID family) const;
  void FacePlayer();

  // NpcControllerHits.cpp
  void DieAtKillShow(const Blow& blow);
  void DieWhenTracerArrives(const Blow& blow);
  // The chest, for a blow without a collider.
  SceneObject& NodeHitBy(const Blow& blow) const;

  // NpcControllerDeath.cpp
  void DropLoot(const Blow& blow);
  void PlayDeath(const Blow& blow);
  void SetPaceOfDeath();
  void PlayXRayDeath(const Blow& blow);
  bool JoinFall(Vec3 push, const Blow& blow);
  void Sag(Vec3 push);
  void LogicDeadBlood();
  void Bleed();

  // NpcControllerPanic.cpp
  bool Minds(PanicLevel level) const;
  bool IsOpenTo(PanicLevel level) const;
  bool TakesFrightAgain() const;
  void PanicLogic(PanicLevel level, Vec3 source);
  void CreatePanicCallback(const MissionEvent& event);
  void LogicSearchCorpse();

  // NpcControllerEquipment.cpp
  void InitDefaultEquips();
  NpcEquip* PutOn(std::string_view equipId, std::string_view param);

  // NpcControllerMarks.cpp
  void GpsCallback();
  void ShowGpsEffect();
  bool HasHpBar() const;

  float curMoveSpeed = 0;
  HitType curHitType = HitType::None;
  Ref<ActionBase> curAction;
  Ref<VehicleController> curVehicle;
  Ref<SceneObject> viewEffect;

  PanicLevel strongestPanic = PanicLevel::None;
  double frightenedAt = 0;       // game time of the last panic
  Ref<NpcController> preCorpse;  // the last that alarmed it
  bool gpsEffect = false;        // the GPS has been used in its time
  float searchTimer = 0;
  float dropVelocityCur = 0;
  float dropTimer = 0;
  bool createDeadBlood = false;  // the pool under the corpse is still to come
  float timerDeadBlood = 0;
  std::optional<double> bleedsSince;  // in game time
  Vec3 prevPosHitPos;
  Ref<EffectController> pool;

  DESCRIBE(NpcController, (Component), npcEntityId, npcType, propId, defaultAnimId, defaultEquips, equipsShow,
           equipConfs, showShadow, viewElement, monitorInfo, toolMan, walkSpeed, runSpeed, climbSpeed, jumpSpeed,
           rotateSpeed, keepDistance, lookPlayer, ifSearchCorpse, viewDistance, viewAngle, ableWarn, warnRadius,
           affectedPanicLevel, ablePanicOverride, maxHp, invincible2All, invincible2Player, meleeAtk, diePosture,
           dieAnimXRay, dieHide, dropAnim, dropVelocityMax, dropAceleratedVeocity, dropTimeMax, modelContainer,
           rpgLockEffect, panicInVehicle, hitByVehicle, autoGps, keepsStill)
};
