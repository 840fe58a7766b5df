#pragma once

#include "engine/scene/SceneObject.h"
#include "game/player/weapons/rockets/PlayerMissileCtrl.h"

// A fuse of the player's rocket, beside a trigger. A rocket has two, which share the world between them.
class MissileCollider : public Component {
 public:
  Ref<PlayerMissileCtrl> missileCtrl;
  // This one answers to what is hit directly: people, tanks and scene props. The other answers to walls and the like.
  bool checkExact = false;

  void OnTriggerContact(Collider& other) override;

 private:
  void HitDirectly(SceneObject& touched) const;

  DESCRIBE(MissileCollider, (Component), missileCtrl, checkExact)
};
