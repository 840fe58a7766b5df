#pragma once

#include "engine/base/Event.h"
#include "game/modes/pvp/match/PvpVirtualPlayerCtrl.h"

class BornPoint;

// The opponent of a solo match. He takes aim before his first shot, and the kill camera films his death.
class PvpSoloVirtualPlayerCtrl : public PvpVirtualPlayerCtrl {
 public:
  Event<HitPos> DieCallback;  // as he falls

  PvpSoloVirtualPlayerCtrl();

  // For each round, once he stands on his point. That may lack its limits.
  void Init(const Player& record, const PvpAIEntity& row, const BornPoint* limits);
  void OnHit(const Blow& dealt) override;

 private:
  using PvpVirtualPlayerCtrl::Init;

  void OnDead(const Blow& blow) override;
  void SeekTarget() override;
  void HitTarget() override;

  void OnSeek() override;
  void DoSeek(float dt) override { Seek(dt, StateID::Aim); }
  void DoAim(float dt) override;
};
