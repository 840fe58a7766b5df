#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "engine/base/Math.h"

class CharacterJoint;
class ColliderSet;
class FixedBody;
class FreeBody;
class JointLink;
class LayerTable;
class Rigidbody;
struct SolidPart;

// Moves the free bodies. Each step it brings its own world, which holds only what is solid, in line with the
// components; while no body is free it does nothing at all.
class Simulation {
 public:
  Simulation();
  ~Simulation();

  void Add(Rigidbody& body);
  void Remove(Rigidbody& body);
  void Add(CharacterJoint& joint);
  void Remove(CharacterJoint& joint);

  void Step(const ColliderSet& colliders, const LayerTable& layers, Vec3 gravity);

  // Places the objects of free bodies: 0 where the last step began, 1 where it ended.
  void Show(float blend);

 private:
  struct Machinery;
  struct OwnedPart;

  void Gather(const ColliderSet& colliders, const LayerTable& layers);
  void UpdateFixed(const SolidPart& part);
  void UpdateFree(Vec3 gravity);
  void Drop(FreeBody& body);
  void Link();
  void Place(float blend);

  std::vector<Rigidbody*> bodies;
  std::vector<CharacterJoint*> joints;

  std::unique_ptr<Machinery> machinery;
  std::map<uint64_t, std::unique_ptr<FixedBody>> fixed;  // by collider's serial
  std::vector<std::unique_ptr<FreeBody>> free;           // parents before their children
  std::vector<std::unique_ptr<JointLink>> links;

  // Of one step; kept for their memory.
  std::vector<OwnedPart> ownedParts;
  std::vector<SolidPart> partsOfOne;
};
