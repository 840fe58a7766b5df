#pragma once

#include "game/npc/actions/Movement.h"

// Leads a citizen to what a thief has let fall, and with it back to the tree. Then he goes on with his evening. If
// something frightens him on the way, he forgets it.
class GiftErrand : public Movement {
 public:
  GiftErrand() : Movement("GiftErrand") { way.triggerEvents.clear(); }  // only `Begin` sends him

  void Begin(NpcController& thief, Vec3 tree);
  void OnFrame() override;

 private:
  std::vector<ActionEntry*> Entries() override { return {&way}; }

  MoveAction way;
  Ref<NpcController> loser;  // until his parcel is picked up

  DESCRIBE(GiftErrand, (Component))
};
