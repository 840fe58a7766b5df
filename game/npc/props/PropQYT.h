#pragma once

#include "game/npc/props/PropBomb.h"

// A petrol drum. To the extra tasks it is an oil drum too.
class PropQYT : public PropBomb {
 public:
  void Trigger() override;
};
