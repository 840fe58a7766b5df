#pragma once

#include <array>

#include "engine/scene/SceneObject.h"

class NpcController;

// On one of whom a mission's last picture is taken: what of his arms and legs the ground or his own pool of blood would
// swallow, lies on it.
class RestingLimbs : public Component {
 public:
  void OnLateFrame() override;

 private:
  // To look for it is dear, and he lies still.
  struct Ground {
    Vec3 below;
    float height = 0;
  };

  // The joint turns until what it holds at `end` is that far above what is below it.
  static void Raise(const NpcController& person, SceneObject& joint, Vec3 end, float clearance, Ground& ground);

  std::array<std::array<Ground, 3>, 4> grounds;  // of the joints of arms and legs

  DESCRIBE(RestingLimbs, (Component))
};
