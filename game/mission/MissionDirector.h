#pragma once

#include <optional>
#include <vector>

#include "engine/base/Color.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/NotificationArguments.h"
#include "game/mission/MissionCaption.h"
#include "game/mission/MissionEarnings.h"
#include "game/mission/MissionRules.h"
#include "game/mission/Payout.h"
#include "game/ui/PanelName.h"

class MissionJudgeController;
struct MissionEvent;

// The base of every mode's controller. It leads the mission from its opening to its accounts: the mode moves the state,
// and this base only takes it from play to a verdict.
class MissionDirector : public MissionCtrl {
 public:
  // The window of the result opens soon, and the HUD makes way.
  inline static Event<> ResultDue;

  // Null outside missions.
  static MissionDirector* Current();

  // ---- Authored

  Ref<PlayerController> playerCtrl;  // read it through PlayerCtrl
  // What the judge goes by, in a mission that has one.
  std::vector<PassElement> passElements;
  std::vector<FailElement> failElements;
  float settlementIntervalPass = 2;  // seconds from the verdict to its window
  float settlementIntervalFail = 2;
  bool _applyCustomFog = false;
  Color _fogColor{0.5f, 0.5f, 0.5f, 1};
  float _fogStartDistance = 0;
  float _fogEndDistance = 50;

  // ---- While it runs

  Ref<MissionJudgeController> JudgeCtrl;  // absent until `AddJudge`
  Payout payout;                          // of a win, from its verdict on

  // A mode that overrides these calls them too.
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  // Opens the HUD of the rifle or of the photo camera, and raises that weapon.
  void TakeUpWeapon();
  bool CheckPlayerPhoto() const;

  // ---- What `MissionCtrl` asks

  PlayerController* PlayerCtrl() const override;
  void RegisterBehaviorAbleDie(IBehaviorAble* actor) override;
  void CreatePanic(Vec3 position, float radius, PanicLevel level, const SceneObject* source = nullptr) override;
  void CreateNearMiss(const BulletFlight& bullet) override;
  const SceneObject* CityAround() const override;
  bool CheckNightScene() const override { return false; }
  // Here: by the pass and the fail elements.
  bool CheckKillTarget(const NpcController* npc) const override;
  bool CheckProtectTarget(const NpcController* npc) const override;
  bool CheckTarget(const NpcController* npc) const override;
  std::vector<Ref<SceneObject>> LastTargets() const override;
  bool IsShownUp(const NpcController& /*npc*/) const override { return false; }
  // Here: as the level has them.
  float HitPointsOf(const NpcController& npc) const override;
  float AttackOf(const NpcController& /*npc*/, float authored) const override { return authored; }
  std::string LootOf(const NpcController& /*npc*/) override { return {}; }

  // ---- Its result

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

  bool started = false;
  bool entitiesLoaded = false;
  bool begun = false;
  std::optional<Verdict> heldVerdict;

  DESCRIBE(MissionDirector, (MissionCtrl), playerCtrl, passElements, failElements, settlementIntervalPass,
           settlementIntervalFail, _applyCustomFog, _fogColor, _fogStartDistance, _fogEndDistance)
};
