#pragma once

#include "game/modes/racing/zombies/RacingZombieCtrl.h"

// If he is walking when the car comes within a distance that he has drawn, he swells and bursts into harmless gas.
class RacingZombieBomb : public RacingZombieCtrl {
 public:
  float bombDisMin = 50;
  float bombDisMax = 300;
  float bombDuration = 10;  // seconds for which the gas hangs

  RacingZombieBomb() : RacingZombieCtrl(RacingZombiesType::Bomb) {}

  void OnSeek() override;
  void DoSeek(float dt) override;
  void OnAttack() override { Enter(StateID::Attack); }
  void DoAttack(float dt) override;

 private:
  float bombDisRandom = 0;

  DESCRIBE(RacingZombieBomb, (RacingZombieCtrl), bombDisMin, bombDisMax, bombDuration)
};
