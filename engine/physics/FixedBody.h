#pragma once

#include "engine/physics/SolidBody.h"

// A solid collider that the simulation doesn't move: it stands, or the game moves it and it pushes what is in its way.
class FixedBody : public SolidBody {
 public:
  FixedBody(btDynamicsWorld& world, const SolidPart& part);

  bool Fits(const SolidPart& now) const { return now.IsLike(part); }
  void MoveTo(const Pose& pose);  // once a step

  bool isSeen = true;  // in this step; what isn't has left

 private:
  btTransform Placement() const;

  SolidPart part;
  std::shared_ptr<const CollisionMesh> mesh;  // its collider may go between two steps
};
