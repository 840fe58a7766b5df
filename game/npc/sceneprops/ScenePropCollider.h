#pragma once

#include "game/combat/IHitAble.h"
#include "game/npc/sceneprops/ScenePropController.h"

// Beside each collider of a scene prop's model. It passes blows and contacts on to the prop.
class ScenePropCollider : public Component, public IHitAble {
 public:
  Ref<ScenePropController> propCtrl;

  void Init(ScenePropController& prop);

  void OnTriggerContact(Collider& other) override;
  void OnSolidContact(Collider& other) override { OnTriggerContact(other); }

  void OnHit(const Blow& blow) override;
  bool GivesWay(const Blow& blow) const override;
  SceneObject& CurTransform() const override { return Object(); }
  std::string GetName() const override { return (propCtrl ? propCtrl->Object() : Object()).name; }
  Collider* CurCollider() const override;
};
