#pragma once

#include <optional>
#include <string>

#include "game/core/MissionState.h"
#include "game/npc/AnimId.h"
#include "game/npc/IBehaviorAble.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/PlayerView.h"
#include "game/progression/modes/IAgentPlayer.h"

class CameraMove;
class PvpRealPlayerEquipCtrl;
struct WeaponTrial;

// The player of one level of an agent run. He can be shielded, healed and revived, and `AgentMgr` carries his hit
// points and shield on to the next. When the level is passed he becomes an actor, whom the room's actions lead to where
// the next one's player stands (AgentPlayerCtrlWalk.cpp), or a tap takes him there at once.
class AgentPlayerCtrl : public PlayerController, public IAgentPlayer, public IBehaviorAble {
 public:
  PlayerView curView = PlayerView::First;  // of the walk
  Ref<CameraMove> moveCameraCtrl;
  Ref<SceneObject> modelContainer;  // at his feet
  // Metres a second.
  float walkSpeed = 1.5f;
  float runSpeed = 3;
  float climbSpeed = 1;
  float rotateSpeed = 8;      // the share of what is left of a turn that a second takes
  float keepDistance = 0.5f;  // so near, he has arrived

  void OnStart() override;
  void OnFrame() override;

  void OnHit(const Blow& blow) override;
  // For so many seconds after a revive nothing harms him.
  static float GetInvincibleDuration();
  void ChangeView(PlayerView view);

  // ---- IAgentPlayer
  bool IsAlive() const override { return PlayerController::IsAlive(); }
  bool IsLowOnHp() const override { return CheckHpWarn(); }
  void OnRevive() override;
  void AddHp(float hp) override;
  void AddHpAll() override { AddHp(maxHp); }
  void AddCurShield(float shield) override;
  void AddMaxShield(float shield) override;

  // ---- IBehaviorAble
  SceneObject& CurTransform() const override { return Object(); }
  const std::string& Name() const override;
  void ChangeAnim(const std::string& animId) override;
  std::string DefaultAnim(StateID state) const override { return AnimId::OfPerson(state); }
  bool ReachTarget(Nearness nearness, Vec3 target) const override;
  void LookAtTarget(Turning turning, Vec3 target) override;
  float CurMoveSpeed() const override { return curMoveSpeed; }
  void SetCurMoveSpeed(float speed) override { curMoveSpeed = speed; }
  float CurRotateSpeed() const override { return rotateSpeed; }
  HitType CurHitType() const override { return curHitType; }
  void SetCurHitType(HitType type) override { curHitType = type; }
  ActionBase* CurAction() const override;
  void SetCurAction(ActionBase* action) override;

 protected:
  void InitHp() override;
  void InitShield() override;
  void LoadWeapon() override;
  void CardUsedCallback() override;
  void OnHurt() override;

 private:
  void MissionStateChangedCallback(MissionState oldState, MissionState curState);
  void BehaviorAbleDieCallback(IBehaviorAble* actor, HitType hitType);
  void OnWeaponTrial(const WeaponTrial& trial);
  float AfterShield(float damage);
  void Die(const Ref<NpcController>& attacker);
  void TryCreateEquip();
  void RestoreShieldByCards();
  void RunDownInvincibility();

  // AgentPlayerCtrlWalk.cpp
  void TryMove();
  void Ready2Move();

  Ref<PvpRealPlayerEquipCtrl> equipCtrl;  // his body, from the beginning of the fight
  std::optional<float> invincibleTimer;   // since the revive, while it protects him
  bool isWalking = false;
  float curMoveSpeed = 0;
  HitType curHitType = HitType::None;
  Ref<ActionBase> curAction;

  DESCRIBE(AgentPlayerCtrl, (PlayerController), curView, moveCameraCtrl, modelContainer, walkSpeed, runSpeed,
           climbSpeed, rotateSpeed, keepDistance)
};
