#pragma once

#include "engine/base/Event.h"
#include "game/modes/pvp/match/PvpVirtualPlayerCtrl.h"

class BornPoint;
struct BulletFlight;

// The opponent of a solo match. Each round he is seen on his way to his cover, stands there looking about him, and then
// has to be found. Who hits him before he has hit surprises him, and that counts more. A patient one doesn't look out
// while the player's scope rests on him, but waits. Once he has found the player, a hasty shot strikes the player's
// cover and tells where he is. Whenever he looks out or takes aim his scope glints: who looks for him has that long to
// find him. A shot that misses him tells him where the player is: he takes aim at once, or if it was close, ducks,
// moves on and fires back. A close one also does that to him while he takes aim. However good or poor the player's
// rifle is, two to four hits in the body fell him. Those of the first levels aim a shot or two of each round past the
// player. The kill camera films the death that decides the match.
class PvpSoloVirtualPlayerCtrl : public PvpVirtualPlayerCtrl {
 public:
  Event<HitPos> DieCallback;  // as he falls

  PvpSoloVirtualPlayerCtrl();

  // For each round, once he stands on his point. That may lack its limits.
  void Init(const Player& record, const PvpAIEntity& row, const BornPoint* limits);
  void OnHit(const Blow& dealt) override;
  void OnMiss(const BulletFlight& bullet);

 private:
  using PvpVirtualPlayerCtrl::Init;

  void InitHp() override;
  void OnDead(const Blow& blow) override;
  void SeekTarget() override;
  void HitTarget() override;

  void OnStrikeBack() override;
  bool DaresToLook() const override;
  void Arrive() override;
  void OnSeek() override;
  void DoSeek(float dt) override;
  void OnAim() override;
  void DoAim(float dt) override;
  void Rise() override;
  void StrikeCover();

  bool isNew = false;     // has not reached his first cover yet
  bool isUnwary = false;  // has neither hit the player nor been hit
  bool isHasty = false;   // has not fired in haste yet
  int misses = 0;         // still to come before he hits

  DESCRIBE(PvpSoloVirtualPlayerCtrl, (PvpVirtualPlayerCtrl))
};
