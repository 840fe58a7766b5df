/*
 * Hands a figure over from its animator to its ragdoll or back, with an optional blow as it goes
 * limp.
 */
#include "trials/workshop/Test_Ragdoll.h"

#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/physics/Ragdoll.h"

void Test_Ragdoll::HandleRagdoll(bool limp) {
  Ragdoll& ragdoll = Object().FindOrAdd<Ragdoll>();
  if (Animator* const animator = Object().Find<Animator>()) animator->SetEnabled(!limp);
  ragdoll.SetLimp(limp);
  // Without a hit point, or a collider on it, the figure falls unpushed.
  const Collider* const struck = hitPoint ? hitPoint->Find<Collider>() : nullptr;
  if (limp && shooter && struck) ragdoll.Push(*struck, hitPoint->Position(), shooter->Forward() * force);
}

void Test_Ragdoll::DoShoot() { Log::Info("攻击玩家！"); }
