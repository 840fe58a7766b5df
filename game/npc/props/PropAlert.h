#pragma once

#include "game/npc/props/PropBase.h"

// Hurts nobody, and is heard as far as its ring grows.
class PropAlert : public PropBase {
 protected:
  void ShowRing() override;
};
