#pragma once

#include <compare>
#include <cstdint>
#include <vector>

#include "engine/physics/ColliderSet.h"
#include "engine/physics/LayerTable.h"

// Finds the contacts that begin in a step, and reports them. The rules are told in Collider.h. Its work grows with the
// number of colliders that seek contacts: where there are none it looks at no pose.
class ContactFinder {
 public:
  void Step(const ColliderSet& colliders, const LayerTable& layers);

 private:
  // A collider as this step finds it.
  struct Candidate {
    Collider* collider = nullptr;
    const Rigidbody* body = nullptr;
    int layer = 0;
    PlacedShape shape;
    float reach = 0;
    Vec3 way;  // since the last step
  };

  struct GroupCandidate {
    const ColliderGroup* group = nullptr;
    Vec3 center;
    float reach = 0;
    Vec3 way;
  };

  struct PairKey {
    uint64_t olderSerial = 0;
    uint64_t youngerSerial = 0;
    bool isTrigger = false;

    auto operator<=>(const PairKey&) const = default;
  };

  struct Contact {
    PairKey key;
    Ref<Collider> one;
    Ref<Collider> other;
  };

  void Survey(const ColliderSet& colliders);
  Candidate CandidateOf(Collider& collider) const;
  Vec3 WayOf(Footprint& footprint, Vec3 position) const;
  void SearchAround(const Candidate& seeker, LayerMask layers);
  void Try(const Candidate& seeker, const Candidate& other);
  void ReportNewContacts();

  int64_t step = 0;
  std::vector<PairKey> touching;  // after the last step, sorted

  // Of one step; kept for their memory.
  std::vector<Collider*> seekers;
  std::vector<Candidate> loose;
  std::vector<GroupCandidate> groups;
  std::vector<Contact> found;
};
