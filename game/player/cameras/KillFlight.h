#pragma once

#include <optional>

#include "game/player/cameras/BulletRoute.h"
#include "game/player/cameras/CameraTrack.h"

class KillLens;
class KillVictim;
class SceneObject;
struct KillFilm;
struct KillOpening;

// The last bullet's flight, as the camera films it that rides beside it or awaits it.
class KillFlight {
 public:
  struct Aim {
    Vec3 muzzle;
    Vec3 eye;
  };

  KillFlight(const KillFilm& film, KillVictim& victim, KillLens& lens, SceneObject& bullet, const Aim& aim);

  // See `KillFilm`.
  float Progress() const { return progress; }
  float Seconds() const { return seconds; }
  const BulletRoute& Route() const { return route; }
  const CameraTrack& Track() const { return *track; }
  const SceneObject& Bullet() const { return bullet; }
  // Whether the bullet is alone in the picture that it streaks through.
  bool IsRide() const { return progress < 1 && !track->HasLeftBullet(progress) && !track->IsPassedBy(progress); }
  // Whether the camera has stopped, and looks after it.
  bool HasFlownAhead() const {
    constexpr float kLead = 0.1f;  // metres
    return !track->HasLeftBullet(progress) && route.MetresLeft(cameraProgress) - route.MetresLeft(progress) > kLead;
  }

  // Whether one still sees the rifle.
  bool IsAtRifle() const { return ShareOfRide() < kRifleInSightUntil; }

  // Until it is out of the muzzle, which has moved there.
  void StayInBarrel(Vec3 muzzle) {
    if (progress <= 0) kick = muzzle - route.At(0);
  }
  // Until the progress is 1.
  void Fly(float seconds);
  // After the impact, through him until it meets a wall. True as it comes out of him.
  bool FlyOn(float seconds, bool isSlowMotion);

 private:
  static constexpr float kRifleInSightUntil = 0.5f;

  CameraTrack::Offsets OffsetsOfCamera() const;
  void ChooseOpening();
  // Places of the opening are on the ride's side of the flight.
  Vec3 BesideMuzzle(Vec3 offset) const;
  // How far it has gone over from the opening into the ride.
  float ShareOfRide() const;
  float CloseUpScale() const;
  bool IsBehindVictim() const;
  bool IsTapped(float seconds);
  float Pace(float seconds);
  float PassingPace(float seconds) const;
  float ArrivalPace(float seconds) const;
  // The pace at which it flies no faster than that many metres a second.
  float PaceFor(float fastest, float seconds) const;
  void Film(float seconds);
  void GrowBullet() const;

  const KillFilm& film;
  KillVictim& victim;
  KillLens& lens;
  SceneObject& bullet;
  BulletRoute route;
  std::optional<CameraTrack> track;
  const KillOpening* opening = nullptr;
  float rifle = 1;  // its length, by that of a usual one

  Vec3 kick;          // of the muzzle, since the shot
  float seconds = 0;  // on the film's own clock
  float progress = 0;
  float cameraProgress = 0;  // stays behind once the camera hovers
  float secondsShown = 0;
  static constexpr int kNoFinger = -1;
  int stillFinger = kNoFinger;  // which has come down, and may be tapping
  float secondsTouched = 0;
  bool isHurried = false;
  float secondsSinceHit = 0;
  float flownOn = 0;  // metres since then
  float room = 0;     // and to the wall behind the victim
};
