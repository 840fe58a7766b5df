#pragma once

#include "game/npc/NpcController.h"

class RacingCarCtrl;

// The passenger on a track: a body that sits, and flashes with the car. Nothing touches it, and it notices nothing.
class RacingTeammateCtrl : public NpcController {
 public:
  Ref<RacingCarCtrl> carCtrl;  // set before its start

  void OnCreate() override { hasSkeleton = false; }
  void OnFrame() override {}

 protected:
  void Init() override;

  DESCRIBE(RacingTeammateCtrl, (NpcController))
};
