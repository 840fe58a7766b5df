#pragma once

#include "game/npc/PoseShift.h"

// On a person who attacks. Clips hold every gun level. So while he aims or fires at somebody who is higher or lower, he
// bends to him, with arms, gun and head: it would pass over the heads of those below, and hide his own face from them.
class SlopedAim : public Component {
 public:
  void OnLateFrame() override;

 private:
  float DegreesDown() const;

  PoseShift pose;
  float degrees = 0;  // by which he bends forwards

  DESCRIBE(SlopedAim, (Component))
};
