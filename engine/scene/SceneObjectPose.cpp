/*
 * Stores only the local pose and works out the world pose from it and the parents' when asked.
 * World setters convert their value into the parent's space and end in the local setters, which
 * mark the cached world pose stale from here down. Parent() leaves out the hidden scene object, so
 * a root's local and world poses are equal.
 */
#include "engine/scene/SceneObject.h"

namespace {

// Some cameras sit on nodes of scale 0.
Vec3 Divide(Vec3 value, Vec3 scale) {
  for (int axis = 0; axis < 3; ++axis) value[axis] = scale[axis] == 0 ? 0 : value[axis] / scale[axis];
  return value;
}

}  // namespace

void SceneObject::SetLocalScale(Vec3 value) {
  localScale = value;
  MarkMoved();
}

void SceneObject::SetPosition(Vec3 value) { SetLocalPosition(Parent() ? Parent()->ToLocal(value) : value); }

void SceneObject::SetRotation(Quat value) {
  SetLocalRotation(Normalize(Parent() ? Inverse(Parent()->Rotation()) * value : value));
}

void SceneObject::SetPose(Vec3 position, Quat rotation) {
  SetPosition(position);
  SetRotation(rotation);
}

Vec3 SceneObject::ToLocal(Vec3 worldPoint) const {
  const Vec3 inParent = Parent() ? Parent()->ToLocal(worldPoint) : worldPoint;
  // Undoes position, turn and scale in the reverse order of composing: with position 1 on x, scale
  // 2 and no turn, 5 in the parent becomes 2.
  return Divide(Inverse(localRotation) * (inParent - localPosition), localScale);
}

void SceneObject::LookAt(Vec3 point, Vec3 up) {
  if (point != Position()) SetRotation(Quat::LookRotation(point - Position(), up));
}

void SceneObject::Turn(Quat turn, Space axes) {
  if (axes == Space::Own) {
    SetLocalRotation(Normalize(localRotation * turn));
  } else {
    SetRotation(turn * Rotation());
  }
}

void SceneObject::Move(Vec3 offset, Space axes) {
  SetPosition(Position() + (axes == Space::Own ? Rotation() * offset : offset));
}

void SceneObject::UpdateWorldPose() const {
  world.matrix = Mat4::Compose(localPosition, localRotation, localScale);
  world.rotation = localRotation;
  world.scale = localScale;
  if (Parent()) {
    const Pose& above = Parent()->WorldPose();
    world.matrix = above.matrix * world.matrix;
    world.rotation = above.rotation * localRotation;
    world.scale = above.scale * localScale;
  }
  ++world.version;
  world.stale = false;
}

void SceneObject::MarkMoved() {
  // Reading a child's pose refreshes its parents first, so below a stale object all are stale
  // already and the spread can stop.
  if (std::exchange(world.stale, true)) return;
  for (SceneObject& child : Children()) child.MarkMoved();
}

void SceneObject::SetWorldPlacement(const Pose& pose) {
  SetPose(pose.matrix.Translation(), pose.rotation);
  SetLocalScale(Parent() ? Divide(pose.scale, Parent()->Scale()) : pose.scale);
}
