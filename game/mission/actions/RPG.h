#pragma once

#include "game/mission/actions/Attack.h"

// Plays the shots of a rocket launcher from where the actor stands. They frighten, but no rocket flies.
class RPG : public Attack {
 public:
  struct RPGAction : AttackAction {
    std::string attackAnimId;
    float attackInterval = 0.1f;

    float untilShot = 0;

    DESCRIBE(RPGAction, (AttackAction), attackAnimId, attackInterval)
  };

  RPG() : Attack("RPG") {}

  std::vector<RPGAction> RPGActions;

 private:
  std::vector<ActionEntry*> Entries() override { return AllOf(RPGActions); }
  void BeginWork() override { curTarget = nullptr; }
  void LogicWork() override;
  void DoComplete() override;

  void Fire();
  RPGAction& Entry() const { return static_cast<RPGAction&>(*current); }

  DESCRIBE(RPG, (Component), RPGActions)
};
