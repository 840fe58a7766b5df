#pragma once

#include "engine/base/Vector.h"

class SceneObject;
struct Blow;

// Where somebody sits, in the vehicle's own space.
struct VehicleSeat {
  bool isDriver = false;
  Vec3 position{};
  Vec3 scale = Vec3::One;
  Vec3 eulerAngle{};
};

// What missions and their scripts ask of an actor that is a vehicle. It is a component.
class IVehicle {
 public:
  virtual ~IVehicle() = default;

  virtual SceneObject& CurTransform() const = 0;
  virtual void OnHit(const Blow& blow) = 0;

  virtual void AddBehaviorAble(SceneObject& passenger, const VehicleSeat& seat) = 0;
  virtual bool Carries(const SceneObject& passenger) const = 0;

  // In metres a second, whether it is under way or not.
  virtual float CruiseSpeed() const = 0;
  // Traffic that has left the scene comes back as another car.
  virtual void ChangeModelRandom() = 0;
};
