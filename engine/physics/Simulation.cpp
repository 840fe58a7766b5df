/*
 * Keeps a Bullet world in line with the game's colliders, bodies and joints, and moves the free
 * bodies in it. Step sorts the solid colliders into parts of free bodies and fixed obstacles,
 * updates both, links the joints, lets Bullet run and places the objects. The order matters: free
 * bodies are built from the gathered parts, and a joint needs both of its bodies. Between steps,
 * Show places the objects anew from the same bodies.
 */
#include "engine/physics/Simulation.h"

#include <btBulletDynamicsCommon.h>

#include <algorithm>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/physics/ColliderSet.h"
#include "engine/physics/CollisionMesh.h"
#include "engine/physics/FixedBody.h"
#include "engine/physics/FreeBody.h"
#include "engine/physics/JointLink.h"
#include "engine/physics/LayerTable.h"
#include "engine/scene/SceneObject.h"

namespace {

// Chains of joints want short steps more than many rounds of the solver.
constexpr int kSubsteps = 2;
constexpr int kSolverRounds = 12;

// A deeper overlap is undone without giving the body any speed, with which it would twitch.
constexpr float kDeepestSpringyOverlap = 0.002f;

// Enough for a dozen ragdolls; beyond that the library takes what it needs from the heap.
constexpr int kPooledContacts = 512;

btDefaultCollisionConstructionInfo SmallPools() {
  btDefaultCollisionConstructionInfo info;
  info.m_defaultMaxPersistentManifoldPoolSize = kPooledContacts;
  info.m_defaultMaxCollisionAlgorithmPoolSize = kPooledContacts;
  return info;
}

// Takes the place of Bullet's own test of groups and masks, so it has to repeat it: both sides
// must want the contact. Two fixed bodies are never paired, since neither could give way.
struct PairFilter : btOverlapFilterCallback {
  bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override {
    const auto isFixed = [](const btBroadphaseProxy* proxy) {
      return static_cast<const btCollisionObject*>(proxy->m_clientObject)->isStaticOrKinematicObject();
    };
    return (a->m_collisionFilterGroup & b->m_collisionFilterMask) != 0 &&
           (b->m_collisionFilterGroup & a->m_collisionFilterMask) != 0 && !(isFixed(a) && isFixed(b));
  }
};

bool IsSimulated(const Rigidbody* body) { return body && body->IsRunning() && !body->isKinematic; }

}  // namespace

// The world holds pointers to the other members, so it has to stay the last one: it is built after
// them and destroyed before them.
struct Simulation::Machinery {
  Machinery() {
    world.getPairCache()->setOverlapFilterCallback(&filter);
    world.getSolverInfo().m_numIterations = kSolverRounds;
    world.getSolverInfo().m_splitImpulsePenetrationThreshold = -kDeepestSpringyOverlap;
    world.setForceUpdateAllAabbs(false);
  }

  PairFilter filter;
  btDefaultCollisionConfiguration configuration{SmallPools()};
  btCollisionDispatcher dispatcher{&configuration};
  btDbvtBroadphase broadphase;
  btSequentialImpulseConstraintSolver solver;
  btDiscreteDynamicsWorld world{&dispatcher, &broadphase, &solver, &configuration};
};

struct Simulation::OwnedPart {
  const Rigidbody* body = nullptr;
  SolidPart part;
};

Simulation::Simulation() = default;
Simulation::~Simulation() = default;

void Simulation::Add(Rigidbody& body) { bodies.push_back(&body); }

void Simulation::Remove(Rigidbody& body) {
  std::erase(bodies, &body);
  if (body.simulated) Drop(*body.simulated);
}

void Simulation::Add(CharacterJoint& joint) { joints.push_back(&joint); }

void Simulation::Remove(CharacterJoint& joint) {
  std::erase(joints, &joint);
  std::erase_if(links, [&](const auto& link) { return &link->joint == &joint; });
}

void Simulation::Step(const ColliderSet& colliders, const LayerTable& layers, Vec3 gravity) {
  // Also true with no bodies at all. Links go before the bodies that they hold together.
  if (std::ranges::all_of(bodies, &Rigidbody::isKinematic)) {
    links.clear();
    free.clear();
    fixed.clear();
    return;
  }
  if (!machinery) machinery = std::make_unique<Machinery>();

  Gather(colliders, layers);
  UpdateFree(gravity);
  Link();
  for (const auto& link : links) link->BeforeStep();
  // Bullet cuts the time into two substeps of half the length, so the whole step is used up and
  // nothing is carried over to the next.
  machinery->world.stepSimulation(Clock::kStepLength, kSubsteps, Clock::kStepLength / kSubsteps);
  for (const auto& body : free) body->AfterStep();
  Place(1);
}

void Simulation::Show(float blend) {
  // All are asked before the first is placed, because placing a parent also moves the objects
  // below it, which could pass for a move by hand.
  for (const auto& body : free) {
    if (!body->Owner().isKinematic) body->TakeHandMove();
  }
  Place(blend);
}

void Simulation::Place(float blend) {
  for (const auto& body : free) {
    // A body may have become kinematic since the last step. The game moves it now, though its
    // FreeBody lasts until the next UpdateFree.
    if (!body->Owner().isKinematic) body->Show(blend);
  }
}

void Simulation::Gather(const ColliderSet& colliders, const LayerTable& layers) {
  ownedParts.clear();
  for (const Collider* collider : colliders.All()) {
    if (collider->isTrigger) continue;
    const int layer = collider->Object().layer;
    const SolidPart part{collider->serial, layer, layers.TouchedBy(layer), collider->group, collider->Placed()};
    // What only rays meet has no weight, either: it would tip over the thing that it is on.
    if (part.shape.Reach() == 0 || part.touchedLayers == LayerMask()) continue;

    if (const Rigidbody* body = collider->Body(); IsSimulated(body)) {
      ownedParts.push_back({body, part});
    } else {
      UpdateFixed(part);
    }
  }
  // UpdateFree looks up the parts of a body with a binary search, which needs them sorted by body.
  // The serial gives them the same order in each step, so that they can be compared with those of
  // the last.
  std::ranges::sort(ownedParts, {}, [](const OwnedPart& owned) { return std::pair(owned.body, owned.part.serial); });
  // Reads the mark and clears it for the next step in one go; what wasn't marked in this step has
  // lost its collider or is no longer solid and fixed.
  std::erase_if(fixed, [](const auto& entry) { return !std::exchange(entry.second->isSeen, false); });
}

void Simulation::UpdateFixed(const SolidPart& part) {
  std::unique_ptr<FixedBody>& body = fixed[part.serial];
  if (!body || !body->Fits(part)) body = std::make_unique<FixedBody>(machinery->world, part);
  body->MoveTo(part.shape.pose);
  body->isSeen = true;
}

void Simulation::UpdateFree(Vec3 gravity) {
  for (Rigidbody* body : bodies) {
    if (body->isKinematic) {
      if (body->simulated) Drop(*body->simulated);
      continue;
    }
    partsOfOne.clear();
    for (const OwnedPart& owned : std::ranges::equal_range(ownedParts, body, {}, &OwnedPart::body)) {
      partsOfOne.push_back(owned.part);
    }
    if (body->simulated && !body->simulated->Fits(partsOfOne)) Drop(*body->simulated);
    // Relies on FreeBody to set `simulated` when it is made and to clear it when it is destroyed,
    // as after the Drop above.
    if (!body->simulated) {
      auto made = std::make_unique<FreeBody>(machinery->world, *body, partsOfOne);
      for (const auto& other : free) made->IgnoreIfEntangled(*other);
      // Keeps the list sorted by depth, so that Place sets a parent before its children and
      // doesn't drag them off afterwards.
      const auto place = std::ranges::upper_bound(free, made->Depth(), {}, &FreeBody::Depth);
      free.insert(place, std::move(made));
    }
    body->simulated->BeforeStep(gravity);
  }
}

// The links go first, as they refer to the body.
void Simulation::Drop(FreeBody& body) {
  std::erase_if(links, [&](const auto& link) { return link->Holds(body); });
  std::erase_if(free, [&](const auto& each) { return each.get() == &body; });
}

// Runs in each step, since a joint may have to wait until both bodies are simulated, and loses its
// link when one of them is rebuilt.
void Simulation::Link() {
  for (CharacterJoint* joint : joints) {
    const Rigidbody* trunk = joint->connectedBody.Get();
    if (joint->isLinked || !trunk || !trunk->simulated) continue;
    const Rigidbody* limb = joint->Object().Find<Rigidbody>();
    if (!limb || limb == trunk || !limb->simulated) continue;
    links.push_back(std::make_unique<JointLink>(machinery->world, *joint, *trunk->simulated, *limb->simulated));
  }
}
