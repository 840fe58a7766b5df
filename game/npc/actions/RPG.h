#pragma once

#include "game/effects/rockets/MissileParam.h"
#include "game/npc/actions/Attack.h"

// Fires the launcher in the actor's hand from where he stands. Rockets fly only at the player; at any other target the
// shots just frighten. Its props are scene props.
class RPG : public Attack {
 public:
  struct RPGAction : AttackAction {
    std::string attackAnimId;
    float attackInterval = 0.1f;
    // Slow enough to be shot down.
    MissileParam missileParam{.maxVelocity = 15, .acceleratedVeocity = 100, .awayDuration = 0};

    float untilShot = 0;

    DESCRIBE(RPGAction, (AttackAction), attackAnimId, attackInterval, missileParam)
  };

  RPG() : Attack("RPG") {}

  std::vector<RPGAction> RPGActions;

 private:
  std::vector<ActionEntry*> Entries() override { return AllOf(RPGActions); }
  void BeginWork() override { curTarget = nullptr; }
  void LogicWork() override;
  void DoComplete() override;
  bool IsWholeProp(const SceneObject& target) const override;

  void Fire();
  void Launch(const RPGAction& entry) const;
  RPGAction& Entry() const { return static_cast<RPGAction&>(*current); }

  DESCRIBE(RPG, (Component), RPGActions)
};
