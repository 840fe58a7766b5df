#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Service.h"

class Animator;

// Poses all running animators, once a frame, in the order in which they began to run.
class AnimationWorld : public Service<AnimationWorld> {
 public:
  void Enlist(Animator& animator);
  void Pose(float seconds);

 private:
  std::vector<Ref<Animator>> animators;
};

inline AnimationWorld& Animation() { return AnimationWorld::Current(); }
