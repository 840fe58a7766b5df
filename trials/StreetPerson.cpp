/*
 * Prepares a model to play one clip and lets it drop when shot. OnStart sets up layer, animator
 * and the tags of the ragdoll's colliders. Fall, which StreetRifle calls for each hit, hands the
 * body from the animator to physics the first time, and pushes the struck part every time.
 */
#include "trials/StreetPerson.h"

#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Ragdoll.h"
#include "engine/scene/SceneObject.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/npc/Slump.h"
#include "trials/StreetTraveller.h"

namespace {

constexpr int kAnimationsInFamily = 100;

}  // namespace

void StreetPerson::OnStart() {
  GameObjectUtil::SetLayer(Object(), Layer_Npc);
  auto& animator = Object().FindOrAdd<Animator>();
  animator.controller = Resources().Load<AnimatorController>("animators/Person");
  // A random phase keeps people with the same clip from moving in step.
  animator.phase = Random().Value();
  // 101 splits into StateID 1 and variant 1, and 205 would give 2 and 5.
  animator.SetInteger("StateID", animation / kAnimationsInFamily);
  for (const char* variant : {"IdleAction", "WalkAction", "SpecialAction", "RunAction"}) {
    animator.SetInteger(variant, animation % kAnimationsInFamily);
  }
  if (const auto* traveller = Object().Find<StreetTraveller>()) {
    // A larger model takes longer strides: at scale 1.25, a speed of 1.5 is 1.2 to the animator.
    animator.groundSpeed = traveller->speed / Object().Scale().y;
  }
  for (const Ref<Collider>& collider : Object().FindOrAdd<Ragdoll>().Colliders()) collider->Object().tag = Tag_NpcBody;
}

void StreetPerson::Fall(const RayHit& hit, Vec3 impulse) {
  auto& ragdoll = Object().FindOrAdd<Ragdoll>();
  if (!ragdoll.IsLimp()) {
    GameObjectUtil::SetLayer(Object(), Layer_Dead);
    auto& animator = Object().FindOrAdd<Animator>();
    // Asked before the animator is switched off, since the answer comes from it.
    const bool staysSeated = IsSeated(animator);
    animator.SetEnabled(false);
    ragdoll.SetLimp(true);
    if (staysSeated) ragdoll.HoldByHips();
    if (auto* traveller = Object().Find<StreetTraveller>()) {
      traveller->SetEnabled(false);
      // The limbs keep the walking speed, so that the body falls onwards and doesn't stop dead.
      for (Rigidbody* limb : Object().FindAllBelow<Rigidbody>()) limb->velocity = Object().Forward() * traveller->speed;
    }
  }
  ragdoll.Push(*hit.collider, hit.point, impulse);
}
