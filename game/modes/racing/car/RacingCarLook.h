#pragma once

#include <vector>

#include "engine/effects/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "game/modes/racing/car/Dents.h"

class RacingCarCtrl;

// What only the eye gets of the car beside it: wheels that roll and steer, a body that leans, dust, sparks, smoke and
// the burning wreck. It answers the player's thumb in the very frame, before the car has begun to turn.
class RacingCarLook : public Component {
 public:
  Ref<SceneObject> body;
  Ref<SceneObject> bumper;
  std::vector<Ref<SceneObject>> frontWheels;
  std::vector<Ref<SceneObject>> backWheels;
  Ref<SceneObject> whileRolling;   // active while the car drives on the road
  Ref<SceneObject> whileScraping;  // active while it grinds along a guard rail; on the rail's side
  Ref<SceneObject> whileBattered;
  Ref<SceneObject> whileSkidding;  // active as the winner brakes
  Ref<SceneObject> whileWrecked;
  Ref<SceneObject> whileBraking;  // its lamps, as long as it loses speed
  Ref<ParticleSystem> crash;
  Ref<ParticleSystem> landing;
  float steerAngle = 24;
  float leanAngle = 3.5f;

  void OnCreate() override;
  void OnFrame() override;
  void OnSolidContact(Collider& other) override;

  // Gives another body of the same car its dents, and the same ones in front.
  void Batter(SceneObject& otherBody) const;

 private:
  void LightLamps();
  // How high it stands above its wheels, which hang in the air, and are driven into it as it comes down.
  float OnSprings(bool rolls);
  // How far its nose is turned back from the rail, 0 to 1.
  float AlongRail();
  // By something on that side: -1, left, or 1.
  void Dent(float side);

  Ref<RacingCarCtrl> car;
  float rail = 0;
  float turn = 0;        // -1, left, to 1
  float roll = 0;        // of the wheels, in degrees
  float sinceJolt = 60;  // seconds
  float sinceLanding = 60;
  float hang = 0;  // of the wheels, 0 to 1
  float sinceStart = 0;
  float sinceBraking = 60;
  float lastSpeed = 0;
  std::vector<Dents::Blow> dents;
  bool bumperHangs = false;

  DESCRIBE(RacingCarLook, (Component), body, bumper, frontWheels, backWheels, whileRolling, whileScraping,
           whileBattered, whileSkidding, whileWrecked, whileBraking, crash, landing, steerAngle, leanAngle)
};
