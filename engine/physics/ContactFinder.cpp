/*
 * Each step gathers the colliders that seek contacts, tests them against loose colliders and
 * groups, and reports the pairs that weren't touching the step before. Tests go from cheap to
 * exact: layers and group spheres, then swept spheres, then shapes. Ways come from footprints
 * stamped with the step counter. A pair is known by its serials, so the sorted keys of one step's
 * `found` become `touching` for the next.
 */
#include "engine/physics/ContactFinder.h"

#include <algorithm>

#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"

namespace {

// The simulation holds solid things a hair apart.
constexpr float kSolidGap = 0.02f;

bool HasContactHook(const SceneObject& object) {
  for (const Component& component : object.Components()) {
    if (component.Overrides(Hook::TriggerContact) || component.Overrides(Hook::SolidContact)) return true;
  }
  return false;
}

// Looks for hooks where Tell delivers: on the collider's own object and on its body's.
bool Seeks(const Collider& collider) {
  if (!collider.seeksContacts) return false;
  if (HasContactHook(collider.Object())) return true;
  const Rigidbody* body = collider.Body();
  return body && HasContactHook(body->Object());
}

bool IsFree(const Rigidbody* body) { return body && !body->isKinematic; }

// `a` and `b` have a centre's `reach` and `way`.
template <class A, class B>
bool CameNear(const A& a, Vec3 centerOfA, const B& b, Vec3 centerOfB) {
  // The centres are where the step ended, so the ray runs backwards along A's way relative to B.
  // With ways (3, 0, 0) and (1, 0, 0) it is 2 long, and reaches of 0.5 each make 1.02.
  const Vec3 way = a.way - b.way;
  const float reach = a.reach + b.reach + kSolidGap;
  return PassesNear({centerOfA, -Normalize(way)}, Length(way), centerOfB, reach);
}

void Tell(Collider& collider, Collider& other, bool isTrigger) {
  const Hook hook = isTrigger ? Hook::TriggerContact : Hook::SolidContact;
  const auto function = isTrigger ? &Component::OnTriggerContact : &Component::OnSolidContact;
  const auto call = [&](Component& component) { (component.*function)(other); };
  const Rigidbody* body = collider.Body();
  // Found before any hook runs, so that the first can't change who is told second.
  SceneObject* holder = body ? &body->Object() : nullptr;
  collider.Object().Tell(hook, call);
  if (holder && holder != &collider.Object()) holder->Tell(hook, call);
}

}  // namespace

void ContactFinder::Step(const ColliderSet& colliders, const LayerTable& layers) {
  ++step;
  seekers.clear();
  for (Collider* collider : colliders.All()) {
    if (Seeks(*collider)) seekers.push_back(collider);
  }

  found.clear();
  // Without seekers `found` stays empty and the report below still runs, which clears `touching`.
  // A seeker that comes later then hears of contacts that have long lasted.
  if (!seekers.empty()) Survey(colliders);
  for (Collider* seeker : seekers) SearchAround(CandidateOf(*seeker), layers.TouchedBy(seeker->Object().layer));
  ReportNewContacts();
}

void ContactFinder::Survey(const ColliderSet& colliders) {
  loose.clear();
  for (Collider* collider : colliders.Loose()) loose.push_back(CandidateOf(*collider));
  groups.clear();
  for (const ColliderGroup* group : colliders.Groups()) {
    groups.push_back({group, group->Center(), group->Reach(), WayOf(group->footprint, group->Center())});
  }
}

ContactFinder::Candidate ContactFinder::CandidateOf(Collider& collider) const {
  const PlacedShape shape = collider.Placed();
  // The members of a group are looked at too seldom to know their own way.
  const Vec3 way = collider.group ? WayOf(collider.group->footprint, collider.group->Center())
                                  : WayOf(collider.footprint, shape.pose.position);
  return {&collider, collider.Body(), collider.Object().layer, shape, shape.Reach(), way};
}

Vec3 ContactFinder::WayOf(Footprint& footprint, Vec3 position) const {
  // Many members ask for one group's way, so the first call in a step works it out and later ones
  // read it. From 1 in step 7 to 1.2 in step 8 the way is 0.2, if kLongestWayInStep allows that
  // much; a missed step or a longer jump gives zero.
  if (footprint.step != step) {
    const bool wentHere = footprint.step == step - 1 && Distance(footprint.position, position) <= kLongestWayInStep;
    footprint = {step, position, wentHere ? position - footprint.position : Vec3::Zero};
  }
  return footprint.way;
}

void ContactFinder::SearchAround(const Candidate& seeker, LayerMask layers) {
  for (const Candidate& other : loose) {
    if (layers.Has(other.layer)) Try(seeker, other);
  }
  for (const GroupCandidate& near : groups) {
    if (near.group == seeker.collider->group || !CameNear(seeker, seeker.shape.pose.position, near, near.center)) {
      continue;
    }
    ColliderSet::ForEachMember(*near.group, [&](Collider& member) {
      const Candidate other = CandidateOf(member);
      if (layers.Has(other.layer)) Try(seeker, other);
    });
  }
}

void ContactFinder::Try(const Candidate& seeker, const Candidate& other) {
  // This also drops the seeker itself, which stands in `loose` when it has no group.
  if (seeker.body == other.body) return;  // one body, or none on either side
  if (seeker.reach == 0 || other.reach == 0) return;
  if (!CameNear(seeker, seeker.shape.pose.position, other, other.shape.pose.position)) return;
  const bool isTrigger = seeker.collider->isTrigger || other.collider->isTrigger;
  if (!isTrigger && !IsFree(seeker.body) && !IsFree(other.body)) return;

  // Seekers 9 and 4 both make the key {4, 9}. A change of `isTrigger` makes another key, hence a
  // new contact.
  const auto [older, younger] = std::minmax(seeker.collider->serial, other.collider->serial);
  const PairKey key{older, younger, isTrigger};
  // The way out of a contact begins inside it, so only where the two are now says whether it lasts.
  const Vec3 way = std::ranges::binary_search(touching, key) ? Vec3::Zero : seeker.way - other.way;
  if (Touches(seeker.shape, way, other.shape, isTrigger ? 0 : kSolidGap)) {
    found.push_back({key, seeker.collider, other.collider});
  }
}

void ContactFinder::ReportNewContacts() {
  // A pair of two seekers was found twice.
  std::ranges::sort(found, {}, &Contact::key);
  found.erase(std::ranges::unique(found, {}, &Contact::key).begin(), found.end());

  for (const Contact& contact : found) {
    // With {1, 2} in `touching` and both {1, 2} and {4, 9} found, only {4, 9} is told.
    if (std::ranges::binary_search(touching, contact.key)) continue;
    // An earlier contact may have ended one of them. Within a pair both are told, whatever the first does.
    if (!contact.one || !contact.other || !contact.one->IsRunning() || !contact.other->IsRunning()) continue;
    Tell(*contact.one, *contact.other, contact.key.isTrigger);
    Tell(*contact.other, *contact.one, contact.key.isTrigger);
  }

  touching.clear();
  for (const Contact& contact : found) touching.push_back(contact.key);
}
