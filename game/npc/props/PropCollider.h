#pragma once

#include "engine/scene/SceneObject.h"
#include "game/combat/IHitAble.h"

class PropBase;

// Beside each collider of a prop. Any hit that gets through sets the prop off, whatever its damage.
class PropCollider : public Component, public IHitAble {
 public:
  void Init(PropBase& prop);
  // Null when it is gone.
  PropBase* GetProp() const;

  void OnHit(const Blow& blow) override;
  bool GivesWay(const Blow& blow) const override;
  SceneObject& CurTransform() const override { return Object(); }
  std::string GetName() const override;
  Collider* CurCollider() const override;
  bool NeedsClearShot() const override { return true; }

 private:
  Ref<PropBase> propBase;
};
