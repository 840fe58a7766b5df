#pragma once

#include <memory>

#include "engine/audio/AudioClip.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

// A case that the gun has thrown out: it tumbles out of the picture, is heard landing, and is gone.
class EmptyCase : public Component {
 public:
  Vec3 velocity;     // metres a second along its own axes, as it leaves
  Vec3 spin;         // degrees a second
  float spread = 0;  // the share by which both differ from case to case
  float gravity = 9.81f;
  float flightTime = 1;
  std::shared_ptr<AudioClip> landing;
  float landingVolume = 1;

  void OnCreate() override;
  void OnFrame() override;

 private:
  void Land();

  Vec3 worldVelocity;

  DESCRIBE(EmptyCase, (Component), velocity, spin, spread, gravity, flightTime, landing, landingVolume)
};
