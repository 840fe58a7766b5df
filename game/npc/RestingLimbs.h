#pragma once

#include <array>

#include "engine/scene/SceneObject.h"

class NpcController;

// On one of whom a mission's last picture is taken: what of his arms and legs the ground or his own pool of blood would
// swallow, lies on it, and so does an arm or a knee that would stick out over it.
class RestingLimbs : public Component {
 public:
  float secondsToSink = 0;  // of such an arm, before one's eyes

  // The arm that begins with `upper` comes to lie at his side. Not if that is the upper one: there it would hang in the
  // air.
  static bool LayArmAtSide(NpcController& person, HumanBone upper);
  // After a cut: an arm that stands up beside him, as it did while he still moved, lies on the ground, or on his hips.
  static bool DropArms(NpcController& person);

  void OnLateFrame() override;

 private:
  // To look for it is dear, and he lies still.
  struct Ground {
    Vec3 below;
    float height = 0;
  };

  // The joint turns until what it holds at `end` is that far above what is below it.
  static void Raise(const NpcController& person, SceneObject& joint, Vec3 end, float clearance, Ground& ground);
  // The other way round, by a share of what is missing.
  static void Lower(const NpcController& person, SceneObject& joint, Vec3 end, float clearance, const Ground& ground,
                    float share);

  std::array<std::array<Ground, 3>, 4> grounds;  // of the joints of arms and legs
  float seconds = 0;

  DESCRIBE(RestingLimbs, (Component))
};
