#pragma once

#include <vector>

#include "engine/physics/Collider.h"

// A promise that the colliders on and below this object stay within `radius` of it, so that rays and contacts pass all
// of them by with one test. On the hips of people. Members are those that are there when it is enabled; they report no
// contacts with each other.
class ColliderGroup : public Component {
 public:
  float radius = 1;  // in the object's own space

  void OnEnable() override;
  void OnDisable() override;

  Vec3 Center() const;
  float Reach() const;
  const std::vector<Ref<Collider>>& Members() const { return members; }

 private:
  friend class ColliderSet;
  friend class ContactFinder;

  std::vector<Ref<Collider>> members;
  mutable Footprint footprint;

  DESCRIBE(ColliderGroup, (Component), radius)
};
