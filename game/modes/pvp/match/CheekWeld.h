#pragma once

#include "game/npc/PoseShift.h"

class Animator;
class NpcPropController;

// Clips hold every long gun alike, as if nobody looked through it. While a duellist aims, this lays his cheek on the
// stock, brings the scope of the gun that he really has before his eye, and closes his fingers round the grip. On the
// object of his `NpcController`.
class CheekWeld : public Component {
 public:
  bool aims = false;

  void OnLateFrame() override;

 private:
  void Fit(const Animator& figure, const NpcPropController& held);

  PoseShift pose;
  float share = 0;
};
