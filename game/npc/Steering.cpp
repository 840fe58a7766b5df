/*
 * Tells whether an actor has arrived, on the ground or in height, and turns him towards a target.
 */
#include "game/npc/Steering.h"

#include "game/core/GameObjectUtil.h"

bool Steering::IsWithin(const SceneObject& actor, Vec3 target, Nearness nearness, float distance) {
  return nearness == Nearness::OnGround ? GameObjectUtil::ReachTargetIgnoreY(actor.Position(), target, distance)
                                        : GameObjectUtil::ReachTargetIgnoreXZ(actor.Position(), target, distance);
}

void Steering::Face(SceneObject& actor, Vec3 target, Turning turning, float rotateSpeed) {
  const Vec3 way = Flat(target - actor.Position());
  // A target straight above or below gives no direction, so he keeps his rotation.
  if (way == Vec3::Zero) return;
  const Quat facing = Quat::LookRotation(way);
  // At a rotateSpeed of 5, a frame of 0.02 s takes a tenth of what is left.
  actor.SetRotation(turning == Turning::AtOnce ? facing
                                               : Slerp(actor.Rotation(), facing, rotateSpeed * Time().Delta()));
}
