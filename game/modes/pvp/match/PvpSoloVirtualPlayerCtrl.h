#pragma once

#include "engine/base/Event.h"
#include "game/modes/pvp/match/PvpVirtualPlayerCtrl.h"

class BornPoint;
class ParticleSystem;

// The opponent of a solo match. He takes aim before his first shot, and his scope glints: who looks for him has that
// long to find him. The kill camera films his death.
class PvpSoloVirtualPlayerCtrl : public PvpVirtualPlayerCtrl {
 public:
  Ref<ParticleSystem> glint;  // authored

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
  void OnAim() override;
  void DoAim(float dt) override;
  void OnAttack() override;

  DESCRIBE(PvpSoloVirtualPlayerCtrl, (PvpVirtualPlayerCtrl), glint)
};
