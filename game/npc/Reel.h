#pragma once

#include "game/npc/PoseShift.h"

class NpcController;

// On the last bullet's victim, whose few clips would look alike: it throws him over and about by where it strikes,
// while he begins to fall. A shoulder is turned, a head flung back, and over his belly he doubles up.
class Reel : public Component {
 public:
  void Begin(NpcController& victim, Vec3 wound, Vec3 shot);
  // Leaves him to his clip, before somebody lays him out.
  void End();
  void OnLateFrame() override;

 private:
  Ref<NpcController> person;
  PoseShift body;
  Vec3 axis;
  Vec3 push;  // about which he leans with the shot
  float degrees = 0;
  float whip = 0;  // of his head, by that of his trunk
  float seconds = 0;

  DESCRIBE(Reel, (Component))
};
