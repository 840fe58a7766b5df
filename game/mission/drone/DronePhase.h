#pragma once

#include "game/mission/RemotePhase.h"

// The part of a mission that is played through the player's drone.
class DronePhase : public RemotePhase {
 public:
  // Adds the judge that the drone's mode calls for.
  void OnCreate() override;

 protected:
  void TakeOutPad(Callback done) override;
  void PutAwayPad(Callback done) override;
  void Engage(bool open) override;
};
