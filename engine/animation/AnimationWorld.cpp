#include "engine/animation/AnimationWorld.h"

#include "engine/animation/Animator.h"

void AnimationWorld::Enlist(Animator& animator) {
  if (!std::exchange(animator.isListed, true)) animators.push_back(&animator);
}

void AnimationWorld::Pose(float seconds) {
  // By index, and to the very end: one that a clip event brings to life is never seen unposed.
  for (size_t i = 0; i < animators.size(); ++i) {
    Animator* const animator = animators[i].Get();
    if (animator && animator->IsRunning()) animator->Update(seconds);
  }
  std::erase_if(animators, [](const Ref<Animator>& animator) {
    if (animator) animator->isListed = animator->IsRunning();
    return !animator || !animator->isListed;
  });
}
