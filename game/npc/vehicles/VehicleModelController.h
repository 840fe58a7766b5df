#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

class Light;
class VehicleController;
class VitalPartCtrl;

// The body of a vehicle, on the root of its model. Any bare model will do: `Init` knows its parts by their names (see
// content/art/props/README.md), and gives each its collider, tag and behaviour.
class VehicleModelController : public Component {
 public:
  static constexpr int kOwnPlace = -1;

  void Init(VehicleController& vehicle);
  void OnLateFrame() override;

  // The driver's place, an exit, and the first tank. Null when there is none.
  SceneObject* OnPoint() const { return Object().Child("on_point"); }
  SceneObject* GetOffPoint(int index) const;
  SceneObject* GetVitalPart() const;

  // Makes it fit to be thrown about, and keeps it from running anybody over.
  void BecomeWreck();
  void Blacken(float share);  // its paint, until it burns out
  void BurnOut();             // what one sees of a wreck

 private:
  // A wheel or a propeller.
  struct Rotor {
    Ref<SceneObject> node;
    Vec3 axis;
    float degreesPerMetre = 0;
  };

  void InitCollider(Collider& collider);
  void InitRotor(SceneObject& node);
  void InitHeadlights();
  void VitalPartHitedCallback(VitalPartCtrl* part, float hitDamage);

  Ref<VehicleController> vehicleCtrl;
  std::vector<Rotor> rotors;
  Ref<Light> headlights;  // only at night
};
