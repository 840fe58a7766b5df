/*
 * Keeps the lists that physics queries walk, and moves colliders between loose and grouped as
 * groups come and go.
 */
#include "engine/physics/ColliderSet.h"

void ColliderSet::Add(Collider& collider) {
  // Serials only grow, so a collider that returns counts as new.
  collider.serial = ++lastSerial;
  all.push_back(&collider);
  if (!collider.group) loose.push_back(&collider);
}

void ColliderSet::Remove(Collider& collider) {
  collider.serial = 0;
  collider.footprint = {};
  std::erase(all, &collider);
  std::erase(loose, &collider);
}

void ColliderSet::Add(const ColliderGroup& group) {
  groups.push_back(&group);
  for (const Ref<Collider>& member : group.Members()) {
    member->group = &group;
    std::erase(loose, member.Get());
  }
}

void ColliderSet::Remove(const ColliderGroup& group) {
  std::erase(groups, &group);
  group.footprint = {};
  for (const Ref<Collider>& member : group.Members()) {
    // A member may be gone, or claimed by another group added later.
    if (!member || member->group != &group) continue;
    member->group = nullptr;
    if (member->serial != 0) loose.push_back(member.Get());
  }
}
