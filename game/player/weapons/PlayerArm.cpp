#include "game/player/weapons/PlayerArm.h"

#include "engine/animation/Animator.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"

void PlayerArm::OnCreate() { GameObjectUtil::SetLayer(Object(), Layer_Weapon); }

void PlayerArm::InitAnimator(const Animator& gunAnimator) {
  if (animator) animator->UseControllerOf(gunAnimator);
}
