#pragma once

#include "engine/base/Ref.h"

class EnemyHurtItem;
class HurtTipItem;
class NpcController;
class TargetItem;

// What the HUD shows of one person, as far as it does.
struct NpcMarks {
  Ref<EnemyHurtItem> health;
  Ref<HurtTipItem> arc;  // that points to him as he hits the player
  Ref<TargetItem> target;
};

// The HUD of a fight, as people know it.
class INpcMarks {
 public:
  inline static Ref<INpcMarks> Open;  // the one that was shown last, if any

  virtual ~INpcMarks() = default;

  virtual void ShowHealth(NpcController& person) = 0;
  // For one whose health is shown.
  virtual void HealthChanged(const NpcController& person, float oldHp) = 0;
  virtual void PointToAttacker(NpcController& attacker) = 0;
  virtual void MarkTarget(NpcController& target) = 0;
  virtual void UnmarkTarget(NpcController& target) = 0;
};
