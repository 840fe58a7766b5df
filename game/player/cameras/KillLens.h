#pragma once

#include <optional>

#include "engine/tween/Shake.h"
#include "game/player/cameras/CameraBase.h"

// Points the kill camera and sets its zoom. A tween can't shake this camera, which is turned anew in every frame, so
// the jolts are here too.
class KillLens {
 public:
  explicit KillLens(CameraBase& camera) : usualFieldOfView(camera.FieldOfView()), camera(camera) {}

  const float usualFieldOfView;
  float side = 1;  // which way it rolls

  void Jolt(const CameraBase::Shake& shake);
  void LookAt(Vec3 place, Vec3 point, float roll, float seconds);
  // Turns it up from there, in degrees.
  void Raise(float degrees) { camera.Object().SetRotation(camera.Object().Rotation() * Quat::Euler(-degrees, 0, 0)); }
  void SetFieldOfView(float degrees);

  float FieldOfView() const { return camera.FieldOfView(); }
  float Aspect() const { return camera.camera->Aspect(); }
  float HeightAt(float distance) const { return camera.HeightAt(distance); }
  Vec3 ViewPoint() const { return viewPoint; }
  Vec3 Position() const { return camera.Object().Position(); }
  Quat Rotation() const { return camera.Object().Rotation(); }

 private:
  CameraBase& camera;
  Vec3 viewPoint;
  std::optional<::Shake> jolt;
  float joltSeconds = 0;
  float joltAge = 0;
};
