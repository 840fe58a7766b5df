#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/base/Event.h"
#include "engine/render/Renderer.h"
#include "game/modes/pvp/match/IPvpPlayer.h"
#include "game/modes/pvp/match/PvpVirtualPlayerCtrl.h"

class PvpMultiCtrl;

// A team-mate or an opponent in a team match. A wound outlines him for a while; an opponent's new life begins under a
// shield, a mate's in an outline. Mates near the player or in his line of fire keep down, so that he sees past them.
// Who is after the player takes aim before he fires, and his scope glints meanwhile.
class PvpMultiVirtualPlayerCtrl : public PvpVirtualPlayerCtrl, public IPvpPlayer {
 public:
  bool firstSeek = false;  // authored: his first search takes the row's longer time

  int killNum = 0;
  int dieNum = 0;
  int killsOfLife = 0;
  Event<PvpMultiVirtualPlayerCtrl&> DieCallback;

  PvpMultiVirtualPlayerCtrl();

  // Once.
  void Init(PvpMultiCtrl& match, const Player& record, const PvpAIEntity& row, PvpCamp side);
  void Init() override;
  void OnFrame() override;

  // A bullet is the player's; the others deal blows of the type `Npc`. Counts only while the match is being played.
  void OnHit(const Blow& dealt) override;
  bool IsInvincible() const;
  void ShowOutline();
  // And has the match tell it.
  void CountKillOf(const Player& victim);

  // ---- IPvpPlayer
  SceneObject& CurTransform() const override { return Object(); }
  PvpCamp CurCamp() const override { return camp; }
  bool IsAlive() const override { return NpcController::IsAlive(); }
  void Relive() override;

 private:
  void OnDead(const Blow& blow) override;
  // A near mate before the player's scope is a mere glimmer, and hides nobody.
  void FadeBeforeScope();
  void FallToPlayer(const Blow& blow);

  void SeekTarget() override;
  bool HasTarget() const override;
  void HitTarget() override;
  bool IsNearPlayer() const;
  bool StaysLow() const override;
  bool MayRunTo(Vec3 place) const override;
  bool IsAfterPlayer() const;

  void OnSeek() override;
  void DoSeek(float dt) override { Seek(dt, StateID::Aim); }
  void OnAim() override;
  void DoAim(float dt) override;
  void Rise() override;
  void DoDie(float dt) override;

  Ref<PvpMultiCtrl> ctrl;
  // With their materials, while he is faded.
  std::vector<std::pair<Ref<Renderer>, std::vector<std::shared_ptr<Material>>>> solidParts;
  // What is left of each.
  float invincibleSeconds = 0;
  float outlineSeconds = 0;

  DESCRIBE(PvpMultiVirtualPlayerCtrl, (PvpVirtualPlayerCtrl), firstSeek)
};
