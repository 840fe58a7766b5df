#pragma once

#include "engine/base/Math.h"

class CameraBase;
class KillVictim;
struct KillFilm;

// How fast the world moves from the hit on. For a moment all stands still, and the blow jolts him. Then one sees him
// lose his footing, or fly. In slow motion nothing is heavy: near the ground, and on a long way down, the world is back
// at its own pace.
class FallPace {
 public:
  static constexpr float kSecondsOfHold = 0.1f;  // in which one sees the bullet strike

  // `camera` keeps the world slow. `canFall`: he stands.
  FallPace(const KillFilm& film, const KillVictim& victim, CameraBase& camera, bool canFall);

  // Once he falls, in each frame.
  void Return(float passed, float secondsSinceHit);
  // Before: he keeps still while the organ bursts, and then is already on his way down when the flesh closes.
  float UnderXRay(float secondsSinceHit) const;

  bool IsSlowMotion() const { return isSlowMotion; }
  float SecondsFalling() const { return secondsFalling; }  // in real time
  // He has come down farther than he could where he stood.
  bool HasLeftHisGround() const;
  // While he falls slowly, the camera backs away as fast as ever.
  float OfCamera() const;

 private:
  float ShareOfStandstill();

  const KillFilm& film;
  const KillVictim& victim;
  CameraBase& camera;
  const bool canFall;
  const float heightAtHit;
  bool isSlowMotion = true;
  Vec3 lastChest;
  float speed = 0;  // of his chest, in metres a second of the world's time
  // In real time.
  float secondsFalling = 0;
  float secondsHeavy = 0;
  float secondsDown = 0;
};
