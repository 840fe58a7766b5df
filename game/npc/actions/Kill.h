#pragma once

#include <functional>
#include <optional>

#include "game/core/ConstsHelper.h"
#include "game/npc/actions/Attack.h"

// Strikes or shoots at a steady rate, in bursts. The actor walks up to a person or a prop that is out of its reach; the
// player is attacked from wherever it stands.
class Kill : public Attack {
 public:
  struct KillAction : AttackAction {
    std::string nearAnimId = "201";
    std::string killAnimId = "301";
    float aimTime = 0;               // seconds in the first pose before each burst, so that one sees it coming
    EventCues aimEvents;             // as he begins to aim
    float actTime = 30;              // seconds of attacking, over all targets, after which it completes; 0: 999
    float attackTime = 100;          // of one burst
    float attackWaitTime = 0.1f;     // after a burst, if there is a `waitAnimId`
    std::string stepAnimId;          // with which he may change his place after a burst, if there is room
    float attackDamageDuration = 1;  // between two hits
    float attackToNpc = 100;
    float attackRadius = 10;
    float attackForce = ConstsHelper::NpcBulletForce;

    DESCRIBE(KillAction, (AttackAction), nearAnimId, killAnimId, aimTime, aimEvents, actTime, attackTime,
             attackWaitTime, stepAnimId, attackDamageDuration, attackToNpc, attackRadius, attackForce)
  };

  Kill() : Attack("Kill") {}

  std::vector<KillAction> killActions;

  // Who was startled has lost his aim.
  void OnEnable() override;

 private:
  enum class State { Seek, Near, Aim, Kill, Wait };

  struct Timers {
    float act = 0;
    float rotate = 0;
    float aim = 0;
    float burst = 0;
    float wait = 0;
    float untilHit = 0;
  };

  std::vector<ActionEntry*> Entries() override { return AllOf(killActions); }
  void Init(ActionEntry& entry) override;
  bool Prepare() override;
  void LogicWork() override;

  void ChangeState(State newState);
  void LogicSeek();
  void LogicNear();
  void LogicAim();
  void LogicKill();
  void LogicWait();
  bool TargetInReach() const;
  void Strike();
  void Deliver(std::function<void()> hit);
  void HitPerson(const Ref<NpcController>& victim, const KillAction& entry) const;
  void HitPlayer(const KillAction& entry) const;
  KillAction& Entry() const { return static_cast<KillAction&>(*current); }

  State state = State::Seek;
  Timers timers;
  std::optional<Vec3> home;      // where he stood before he first stepped aside
  std::optional<Vec3> newPlace;  // on his way there

  DESCRIBE(Kill, (Component), killActions)
};
