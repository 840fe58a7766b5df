#pragma once

#include "game/npc/LaidBody.h"

// On one who went limp and was held up by a thing, or by his own knees: he gives way at last, and comes down as he is
// to lie.
class Sinking : public Component {
 public:
  void Init(NpcController& person, const BonePlaces& lying);
  bool IsOver() const;

  void OnLateFrame() override;

 private:
  BonePlaces from;
  BonePlaces to;
  Vec3 hipsFrom;  // on what carries him, which may be a boat
  Vec3 hipsTo;
  float seconds = 0;
};
