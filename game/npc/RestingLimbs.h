#pragma once

#include "engine/scene/SceneObject.h"

class NpcController;

// On one of whom a mission's last picture is taken: what of his arms and legs the ground or his own pool of blood would
// swallow, lies on it.
class RestingLimbs : public Component {
 public:
  void OnLateFrame() override;

 private:
  // The joint turns until what it holds at `end` is that far above what is below it.
  static void Raise(const NpcController& person, SceneObject& joint, Vec3 end, float clearance);

  DESCRIBE(RestingLimbs, (Component))
};
