#pragma once

#include <vector>

#include "engine/animation/HumanBone.h"
#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"

class Animator;

// Turns bones of a figure away from where its clip has put them, for one frame. Each frame begins with `TakeBack`.
class PoseShift {
 public:
  // A clip that stands still doesn't pose him anew.
  void TakeBack();
  // In the world's axes.
  void Turn(const Animator& figure, HumanBone bone, Quat turn, float lower = 0);
  // All of the figure, about its feet.
  void Tilt(const Animator& figure, Quat turn);

 private:
  struct Moved {
    Ref<SceneObject> bone;
    Vec3 posedAt;
    Quat posed;
    Quat shown;
  };

  std::vector<Moved> moved;
};
