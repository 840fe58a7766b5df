#pragma once

#include "game/modes/pvp/match/IPvpPlayer.h"
#include "game/player/PlayerController.h"
#include "game/progression/modes/Player.h"
#include "game/progression/modes/PvpMode.h"

class FallenRival;
class PvpRealPlayerEquipCtrl;
class Spectator;

// The player in a match, for one life: each round and each revival makes a new one of "Prefabs/PvpPlayer". His hit
// points come from his tier and his suit. In a team match he begins invincible.
class PvpPlayerCtrl : public PlayerController, public IPvpPlayer {
 public:
  Player player;                  // as tables and the kill feed show him
  Ref<const SceneObject> killer;  // of whom he sees when he falls
  Event<NpcController*> OnDie;    // who has shot him; null for nobody

  void Init(PvpMode mode, SceneObject& modelContainer, SceneObject& bornPoint);
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  // Counts only while the match is being played.
  void OnHit(const Blow& blow) override;
  // Which he sees when he falls.
  bool HasBody() const { return bool(equipCtrl); }
  // Whom he has just felled, for a moment in which nothing harms him.
  void SeeFall(NpcController& rival);
  // Once he has seen who shot him.
  void WatchMatch();
  // The match is over, and he sees its best player. None is he himself.
  void Applaud(SceneObject* best);
  Spectator* WatchingAs() const { return spectator.Get(); }
  bool IsInvincible() const { return invincibleSeconds > 0; }

  // ---- IPvpPlayer
  SceneObject& CurTransform() const override { return Object(); }
  PvpCamp CurCamp() const override { return PvpCamp::Allied; }
  bool IsAlive() const override { return PlayerController::IsAlive(); }
  void Relive() override;

 private:
  void TryCreateEquip(SceneObject& modelContainer);
  void OnInvincible();
  void Die(NpcController* shooter);

  PvpMode pvpMode = PvpMode::None;
  float invincibleSeconds = 0;  // that are left
  Ref<PvpRealPlayerEquipCtrl> equipCtrl;
  Ref<FallenRival> fallenRival;
  Ref<Spectator> spectator;
};
