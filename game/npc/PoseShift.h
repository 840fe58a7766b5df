#pragma once

#include <vector>

#include "engine/animation/HumanBone.h"
#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"

class Animator;

// Where the joint of two bones lies when they span from `root` to `tip`, bent towards `bend`.
Vec3 JointBetween(Vec3 root, Vec3 tip, float upper, float lower, Vec3 bend);

// Turns bones of a figure away from where its clip has put them, for one frame. Each frame begins with `TakeBack`.
class PoseShift {
 public:
  // A clip that stands still doesn't pose him anew.
  void TakeBack();
  // In the world's axes.
  void Turn(const Animator& figure, HumanBone bone, Quat turn, float lower = 0);
  void Turn(SceneObject& bone, Quat turn, float lower = 0);
  // As far as its arm reaches. The elbow points to `bend`, or where it did.
  void PutHand(const Animator& figure, HumanBone hand, Vec3 wrist, Quat turned, Vec3 bend = {});

 private:
  struct Moved {
    Ref<SceneObject> bone;
    Vec3 posedAt;
    Quat posed;
    Quat shown;
  };

  std::vector<Moved> moved;
};
