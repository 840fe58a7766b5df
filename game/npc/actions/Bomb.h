#pragma once

#include "game/combat/PanicLevel.h"
#include "game/npc/actions/ActionBase.h"

// Blows the actor up, with all that is near. One component explodes once: a later entry only frightens.
class Bomb : public ActionBase {
 public:
  struct BombAction : ActionEntry {
    float ATKValue = 10;
    float ATKRadius = 10;
    PanicLevel panicLevel = PanicLevel::None;
    float panicRadius = 5;

    DESCRIBE(BombAction, (ActionEntry), ATKValue, ATKRadius, panicLevel, panicRadius)
  };

  Bomb() : ActionBase("Bomb") {}

  std::vector<BombAction> bombActions;

  // Whether it goes off when he dies, and the other is near enough.
  bool TakesAlong(const SceneObject& other) const;

  bool HasGoneOff() const { return hasGoneOff; }

 private:
  std::vector<ActionEntry*> Entries() override { return AllOf(bombActions); }
  bool IsAttack(const ActionEntry& /*entry*/) const override { return true; }
  // The bomb of a dead man goes off too.
  bool Prepare() override { return true; }
  void BeginWork() override;
  void LogicWork() override;

  void HitAllInReach(const BombAction& entry) const;
  void HitPerson(NpcController& victim, float damage) const;
  BombAction& Entry() const { return static_cast<BombAction&>(*current); }

  bool hasGoneOff = false;

  DESCRIBE(Bomb, (Component), bombActions)
};
