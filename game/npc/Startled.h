#pragma once

#include <string>

#include "game/npc/PoseShift.h"

class NpcController;

// On one whom nothing keeps from his part, while a bullet that has struck near him does so all the same: he starts,
// looks round for it, and goes back to what he was doing. His script knows nothing of it, and may end it at any time.
class Startled : public Component {
 public:
  // Whoever fights, rides or is on his way doesn't look round.
  static void Strike(NpcController& person, Vec3 impact);

  void OnLateFrame() override;

 private:
  void Show(const char* animId);
  void Leave();

  Ref<NpcController> person;
  Vec3 impact;
  PoseShift pose;
  std::string doing;  // for his script
  const char* shown = nullptr;
  bool hasHandsFree = false;
  float seconds = 0;  // since he started; below 0, he hasn't yet
  float secondsOfLook = 0;

  DESCRIBE(Startled, (Component))
};
