#pragma once

#include <string_view>

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "game/combat/HitPos.h"
#include "game/combat/HitType.h"
#include "game/hud/BloodTipType.h"
#include "game/npc/INpcMarks.h"

namespace ui {
class Panel;
}

// What a HUD shows of the others in a fight: their health, where their shots come from, and their deaths.
class CombatMarks : public Component, public INpcMarks {
 public:
  // Those of the HUD that was shown last; null on the way from the drone to the rifle.
  inline static Ref<CombatMarks> Open;
  static void SetOpen(const Ref<CombatMarks>& marks);

  void Init(ui::Panel& barsAndArrows, ui::Panel& killTips);
  // Disposes all bars and arrows.
  void Clear();

  // ---- INpcMarks
  void ShowHealth(NpcController& person) override;
  void HealthChanged(const NpcController& person, float oldHp) override;
  void PointToAttacker(NpcController& attacker) override;
  void MarkTarget(NpcController& target) override;
  void UnmarkTarget(NpcController& target) override;

  // A full health bar over a person's head. A boss's stays; any other hides itself soon.
  Ref<EnemyHurtItem> AgentShowEnemyHurtItem(float max, SceneObject& head, bool isBoss);
  // That of one who fights on the player's side. It stays.
  Ref<EnemyHurtItem> AgentShowNPCHpTip(float max, SceneObject& head);
  // That of an opponent in a match, right on that object. It stays.
  Ref<EnemyHurtItem> ShowEnemyHurtItem(float max, SceneObject& enemy);
  Ref<EnemyHurtItem> ShowMateHurtItem(float max, SceneObject& mate);

  // Points toward one who hits the player, for a while after each `Hurt`.
  Ref<HurtTipItem> CreateHurtTipItem(SceneObject& attacker);

  // A few words for a moment: praise above the cross (`up`), blame below it. Praise for a `head` shot is stamped. They
  // may have a place for the number.
  void ShowKillTipItem(std::string_view descKey, bool up, bool head, int number = 0);
  // An entry in the kill feed, if that way to die has one.
  static void ShowKillTipList(HitType hitType, HitPos hitPos);

 private:
  Ref<EnemyHurtItem> AddBar(std::string_view component, BloodTipType type, float max, SceneObject& target, Vec3 offset);

  Ref<ui::Panel> hurtNode;
  Ref<ui::Panel> killNode;
};
