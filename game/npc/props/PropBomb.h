#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "game/combat/HitType.h"
#include "game/npc/props/ExtraPropType.h"
#include "game/npc/props/PropBase.h"

// An oil drum: kills everybody within its radius, and a moment later sets off the other bombs there.
class PropBomb : public PropBase {
 public:
  // A neighbour has lit the fuse of that one, and those about it still stand there.
  inline static Event<PropBomb&> Lit;

  float damageRadius = 5;
  std::string blastEffect = "105";  // a row of the effects' table
  float fuseSeconds = 0.25f;        // after a neighbour has gone off

  void OnCreate() override;
  const PropBase* Danger() const override { return this; }
  // Those that it sets off, if they haven't gone off yet.
  std::vector<PropBomb*> Neighbours() const;
  void Trigger() override;

 protected:
  struct Blast {
    std::string_view effectId;
    float effectScale = 1;
    float effectSeconds = 16;
    HitType hitType = HitType::Bomb;
    ExtraPropType countsAs = ExtraPropType::油桶;
    bool destroysModel = true;
  };

  virtual Blast GetBlast() const { return {.effectId = blastEffect}; }
  void ShowRing() override;

 private:
  void Throw(NpcController& npc, HitType hitType) const;
  void LightNeighbours() const;

  Ref<EffectController> bombEffect;

  DESCRIBE(PropBomb, (PropBase), damageRadius, blastEffect, fuseSeconds)
};
