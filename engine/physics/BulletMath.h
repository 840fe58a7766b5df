#pragma once

// For this folder's source files only: it brings the physics library's headers with it.

#include <LinearMath/btTransform.h>

#include "engine/physics/Pose.h"

inline btVector3 ToBullet(const Vec3& v) { return {v.x, v.y, v.z}; }
inline btQuaternion ToBullet(const Quat& q) { return {q.x, q.y, q.z, q.w}; }
inline btTransform ToBullet(const Pose& pose) { return btTransform(ToBullet(pose.rotation), ToBullet(pose.position)); }

inline Vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }

inline Pose FromBullet(const btTransform& transform) {
  const btQuaternion turn = transform.getRotation().normalized();
  return {FromBullet(transform.getOrigin()), {turn.x(), turn.y(), turn.z(), turn.w()}};
}
