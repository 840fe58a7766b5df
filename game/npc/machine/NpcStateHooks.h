#pragma once

// What an `NpcFSMMgr` calls on one who decides for himself: `On...` as he enters a state, `Do...` at each tick in it.
class NpcStateHooks {
 public:
  virtual void OnIdle() {}
  virtual void DoIdle(float /*dt*/) {}
  virtual void OnRun() {}
  virtual void DoRun(float /*dt*/) {}
  virtual void OnSeek() {}
  virtual void DoSeek(float /*dt*/) {}
  virtual void OnJump() {}
  virtual void DoJump(float /*dt*/) {}
  virtual void OnAim() {}
  virtual void DoAim(float /*dt*/) {}
  virtual void OnStrikeBack() {}
  virtual void DoStrikeBack(float /*dt*/) {}
  virtual void OnAttack() {}
  virtual void DoAttack(float /*dt*/) {}
  virtual void OnWait() {}
  virtual void DoWait(float /*dt*/) {}
  virtual void OnHurt() {}
  virtual void DoHurt(float /*dt*/) {}
  virtual void OnDie() {}
  virtual void DoDie(float /*dt*/) {}
  virtual void OnSkill() {}
  virtual void DoSkill(float /*dt*/) {}

  // Not a state: chooses whom to go for, whenever his own hooks ask.
  virtual void SeekTarget() {}

 protected:
  ~NpcStateHooks() = default;
};
