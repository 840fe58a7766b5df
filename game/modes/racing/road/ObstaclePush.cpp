/*
 * Pushes and spins an obstacle away from the side on which the car is.
 */
#include "game/modes/racing/road/ObstaclePush.h"

#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"

void PushObstacle(Rigidbody& obstacle, float strengthPerKilo, Vec3 offset, Vec3 carPosition) {
  constexpr float kBlastRadius = 10;
  constexpr float kSpinPerStrength = 0.0011f;

  const Vec3 position = obstacle.Object().Position();
  const float carSide = carPosition.x < position.x ? -1 : 1;
  // With the car at x -2 and the obstacle at 0, an offset of 1 becomes -1, so the blast starts on
  // the car's side.
  offset.x *= carSide;
  obstacle.AddExplosionForce(obstacle.mass * strengthPerKilo, position + offset, kBlastRadius);
  // A blast alone would leave it upright.
  obstacle.angularVelocity += Vec3{0.6f, -0.5f * carSide, carSide} * (strengthPerKilo * kSpinPerStrength);
}
