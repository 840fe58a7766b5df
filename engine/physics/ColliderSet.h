#pragma once

#include <cstdint>
#include <vector>

#include "engine/physics/ColliderGroup.h"

// The colliders that are in the world. It keeps no poses, so nothing in it is ever out of date: a query asks each
// group, and each collider outside of groups, where it is now.
class ColliderSet {
 public:
  void Add(Collider& collider);
  void Remove(Collider& collider);
  void Add(const ColliderGroup& group);
  void Remove(const ColliderGroup& group);

  const std::vector<Collider*>& All() const { return all; }
  const std::vector<Collider*>& Loose() const { return loose; }  // those outside of groups
  const std::vector<const ColliderGroup*>& Groups() const { return groups; }

  template <class Visit>
  static void ForEachMember(const ColliderGroup& group, Visit visit) {
    for (const Ref<Collider>& member : group.Members()) {
      if (member && member->serial != 0 && member->group == &group) visit(*member.Get());
    }
  }

  // Visits all colliders but those of groups for which `isNear(center, reach)` is false.
  template <class IsNear, class Visit>
  void ForEachCandidate(IsNear isNear, Visit visit) const {
    for (Collider* collider : loose) visit(*collider);
    for (const ColliderGroup* group : groups) {
      if (isNear(group->Center(), group->Reach())) ForEachMember(*group, visit);
    }
  }

 private:
  std::vector<Collider*> all;  // by serial
  std::vector<Collider*> loose;
  std::vector<const ColliderGroup*> groups;
  uint64_t lastSerial = 0;
};
