#pragma once

// The player of the running level, as the cards and windows of an agent run need him.
class IAgentPlayer {
 public:
  virtual ~IAgentPlayer() = default;

  virtual bool IsAlive() const = 0;
  virtual bool IsLowOnHp() const = 0;
  // He gets up, and the fight goes on.
  virtual void OnRevive() = 0;
  virtual void AddHp(float hp) = 0;
  virtual void AddHpAll() = 0;
  virtual void AddCurShield(float shield) = 0;
  virtual void AddMaxShield(float shield) = 0;
};
