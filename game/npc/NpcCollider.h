#pragma once

#include <string>

#include "engine/animation/HumanBone.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/IHitAble.h"

class NpcController;
class NpcModelController;
struct HitInfo;

// One of the thirteen places where a person can be hit. It sits on the bone, beside its collider, and passes every blow
// on to the person.
class NpcCollider : public Component, public IHitAble {
 public:
  // The groin has a collider but no bone of its own.
  static constexpr HumanBone kEgg = static_cast<HumanBone>(55);

  Ref<Collider> collider;
  HumanBone bone = HumanBone::Spine;
  Ref<NpcModelController> npcModelCtrl;

  // A falling person dies when the left shin meets the ground or a building.
  void OnTriggerContact(Collider& other) override;

  void OnHit(const Blow& blow) override;
  bool GivesWay(const Blow& blow) const override;
  SceneObject& CurTransform() const override { return Object(); }
  std::string GetName() const override;
  Collider* CurCollider() const override { return collider.Get(); }

  HitPos GetHitPos() const;
  NpcController* GetNpcCtrl() const;

  // A new marker at the point of the hit, which moves with the bone.
  SceneObject& CreateHitPoint_Normal(const HitInfo& hit) const;
  // Where the X-ray skeleton takes a bullet in that area, moved round to the side that the shot came from.
  // Null without a skeleton, and for a hit outside all areas.
  SceneObject* CreateHitPoint_KuLou(const HitInfo& hit) const;
  // The latter where blood may be shown and there is one, else the former.
  SceneObject& GetHitPoint(const HitInfo& hit) const;
};
