#pragma once

#include <cstdint>

#include "engine/physics/PlacedShape.h"
#include "engine/scene/Component.h"

class ColliderGroup;
class Rigidbody;

// Where the search for contacts last saw something, and how it came there.
struct Footprint {
  int64_t step = -1;
  Vec3 position;
  Vec3 way;
};

// A shape that rays meet and that touches others. It lies on its object's layer and follows its transform and scale.
// All fields may be written at any time: queries see them at once, contacts and bodies from the next step.
//
// Contacts are reported once, when they begin, to the components on the collider's object and on its body's object,
// on both sides:
//  - trigger contact: one or both are triggers, and at least one has a body, even a kinematic one;
//  - solid contact: both are solid, and at least one has a body that isn't kinematic.
// The way that a collider went since the last step counts too, however it was moved.
class Collider : public Component {
 public:
  bool isTrigger = false;

  // Contacts are looked for only around colliders whose object or body has a component with a contact hook, and only
  // while this is set. Clear it where there are many and they rarely care (the bones of people): such a collider is
  // still told of every contact that the other side looks for.
  bool seeksContacts = true;

  void OnEnable() override;
  void OnDisable() override;

  virtual PlacedShape Placed() const = 0;

  Rigidbody* Body() const;  // the one on its own object, else on the nearest above; may be none

 protected:
  // A box of no size around `center`, which is in the object's own space.
  PlacedShape PlacedAt(Vec3 center) const;

 private:
  friend class ColliderSet;
  friend class ContactFinder;
  friend class Simulation;

  uint64_t serial = 0;  // new each time it enters the world; 0 while it is outside
  const ColliderGroup* group = nullptr;
  Footprint footprint;

  DESCRIBE(Collider, (Component), isTrigger, seeksContacts)
};
