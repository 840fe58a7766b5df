#pragma once

#include <string>

#include "game/npc/PoseShift.h"

class NpcController;

// On one whom nothing keeps from his part, while a bullet that has struck near him does so all the same: he starts,
// looks round for it, and goes back to what he was doing. But for a good while he, and whoever else has heard the shot,
// does that with his head drawn in, and keeps looking over to where it came from. His script knows nothing of it.
class Startled : public Component {
 public:
  // Whoever fights or rides doesn't look round.
  static void Strike(NpcController& person, Vec3 impact);
  // Only makes him wary.
  static void Alarm(NpcController& person, Vec3 source);

  void OnLateFrame() override;

 private:
  static Startled* On(NpcController& person, Vec3 source);
  bool IsBreakingOff() const;
  void Show(const char* animId);
  void GoOn();
  bool IsFree(HumanBone bone) const;
  // Towards the source, by that share of the way.
  void Look(float share);
  void DrawIn(float share);

  Ref<NpcController> person;
  Vec3 source;
  PoseShift pose;
  std::string doing;  // for his script
  const char* shown = nullptr;
  bool hasHandsFree = false;
  float seconds = 0;  // since he started; below 0, he hasn't yet
  float secondsOfLook = 0;
  float secondsWary = 0;  // since he has gone on
  float secondsToCalm = 0;

  DESCRIBE(Startled, (Component))
};
