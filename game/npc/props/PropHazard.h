#pragma once

#include "game/combat/HitType.h"
#include "game/npc/props/PropBase.h"

// What fuse boxes and gas tanks share: those within their radius drop where they stand.
class PropHazard : public PropBase {
 public:
  float damageRadius = 5;

  const PropBase* Danger() const override { return this; }

 protected:
  void ShowRing() override;
  void KillAllWithin(HitType hitType) const;
  // An endless effect that swells from nothing.
  void Billow(std::string_view effectId, Vec3 position, float scale, float seconds);

  DESCRIBE(PropHazard, (PropBase), damageRadius)
};
