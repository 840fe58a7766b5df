#pragma once

#include <string_view>

#include "engine/scene/SceneObject.h"

class NpcController;
class SphereCollider;

// The reach of a fist or a club. While its collider is enabled it strikes the first thing that can be hit, once.
class NpcAttackTrigger : public Component {
 public:
  Ref<SphereCollider> collider;

  // Leaves the collider disabled.
  void Init(NpcController& attacker);
  // Takes the place and size of that sphere of a row of the NpcCollider table, if there is one.
  void SetCollider(std::string_view modelId, int index);

  void OnTriggerContact(Collider& other) override;

 private:
  Ref<NpcController> npcCtrl;
};
