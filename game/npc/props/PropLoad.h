#pragma once

#include <optional>

#include "game/combat/HitType.h"
#include "game/npc/props/PropBase.h"

class Rigidbody;

// What the falling props share: one hangs still until it is set off, crushes each person that it meets on its way, and
// makes its panic when it lands.
class PropLoad : public PropBase {
 public:
  Ref<NpcController> spared;       // who sets it going with his own hands, and so touches it
  std::optional<Vec3> filmedFrom;  // as it falls

  const PropBase* Danger() const override { return this; }
  void OnCreate() override;
  void OnTriggerContact(Collider& other) override;
  void OnSolidContact(Collider& other) override;
  void Trigger() override;

 protected:
  bool IsFalling() const { return IsTrigger() && !landed; }
  virtual void Release() = 0;
  virtual HitType GetHitType() const = 0;
  virtual void OnCrushed() {}
  virtual void OnLanded() = 0;

  Ref<Rigidbody> body;
  std::vector<Ref<NpcController>> killedList;  // a boss survives it

 private:
  void Crush(Collider& part);

  std::vector<Ref<NpcController>> hitedList;
  bool landed = false;

  DESCRIBE(PropLoad, (PropBase), spared)
};
