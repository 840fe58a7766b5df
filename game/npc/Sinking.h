#pragma once

#include "game/npc/LaidBody.h"

// On one who went limp and was held up by a thing, or by his own knees: he gives way at last, and comes down as he is
// to lie.
class Sinking : public Component {
 public:
  // How high the lowest of him is. An arm may be anywhere.
  static float LowestOf(const NpcController& person);

  void Init(NpcController& person, const BonePlaces& lying);
  bool IsOver() const;

  void OnLateFrame() override;

 private:
  float Lowest() const;  // over what carries him
  void LiftLegs(float ground) const;

  BonePlaces from;
  BonePlaces to;
  Vec3 hipsFrom;  // on what carries him, which may be a boat
  Vec3 hipsTo;
  float lowestFrom = 0;  // likewise
  float lowestTo = 0;
  float seconds = 0;
};
