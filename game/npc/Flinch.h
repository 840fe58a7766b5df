#pragma once

#include "game/npc/PoseShift.h"

class Animator;

// On a person who fights, or has been startled. A blast near him, or a blow that he survives, makes him duck, whatever
// his clip shows, and he holds his fire until he is up again.
class Flinch : public Component {
 public:
  // From where the harm came. From his own place, it has struck him.
  void Startle(Vec3 source);

  void OnLateFrame() override;

 private:
  void HoldFire(bool holds) const;
  void Duck(const Animator& figure, float share);

  PoseShift pose;
  Vec3 away;
  float depth = 0;  // to which he goes down this time, 0 to 1
  float bend = 0;   // how far down he is
  float secondsLeft = 0;

  DESCRIBE(Flinch, (Component))
};

// Nobody stays calm beside a blast: who never panics at least ducks.
void DuckFrom(Vec3 burst);
