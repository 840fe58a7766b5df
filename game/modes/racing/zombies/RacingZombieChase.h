#pragma once

#include "game/modes/racing/zombies/RacingZombieCtrl.h"

// If he is walking when the car passes him, he runs after it, leaps on, and claws at it until he is thrown off.
class RacingZombieChase : public RacingZombieCtrl {
 public:
  float jumpDistance = 10;
  float damage = 0.5f;  // both as his row has them, if there is one
  float attackInterval = 4;

  RacingZombieChase() : RacingZombieCtrl(RacingZombiesType::Chase) {}

  void DoSeek(float dt) override;
  void OnRun() override;
  void DoRun(float dt) override;
  void OnJump() override;
  void OnAttack() override;
  void DoAttack(float dt) override;

 protected:
  void Init() override;

 private:
  float DistanceToCar() const;

  float randomDis = 0;  // how far beside the car he heads
  int point = -1;       // his place on the car

  DESCRIBE(RacingZombieChase, (RacingZombieCtrl), jumpDistance, damage, attackInterval)
};
