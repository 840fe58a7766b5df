#pragma once

#include <optional>
#include <vector>

#include "game/player/cameras/FallPace.h"
#include "game/player/cameras/KillStand.h"
#include "game/player/cameras/LastShot.h"

class KillLens;
class KillVictim;
class Renderer;
struct KillFilm;

// What follows the hit: the world returns to its pace, and the victim falls. The picture grows from the close-up to all
// of him, and he is followed until he lies.
class KillFall {
 public:
  // `seconds` of the film have passed. `camera` keeps the world slow.
  KillFall(const KillFilm& film, KillVictim& victim, KillLens& lens, CameraBase& camera, float seconds);

  void Film(float passed);

  // See `KillFilm`.
  float Progress() const { return progress; }
  float SecondsSinceHit() const { return secondsSinceHit; }
  bool IsSlowMotion() const { return pace.IsSlowMotion(); }
  // Since the X-ray has begun to close, as the camera backs away.
  float SecondsBackingAway() const { return secondsBackingAway; }
  // Whether he has been found a picture that is all its own.
  bool HasLastShot() const { return lastShot.has_value(); }

 private:
  static constexpr float kAirAboveBody = 0.36f;  // of the picture's upper half

  struct Fellow {
    Ref<NpcController> person;
    Vec3 way;  // on which the blow throws him
  };

  bool IsFrozen() const;
  void BeginToFall();
  void FindOthers();
  void MakeRoomToLie() const;
  void PartFellows();
  void ThrowFellows();
  void ClearTheSet() const;
  bool BeginLastShot();
  std::vector<Ref<Renderer>> PartsInPicture() const;
  bool SinksDown();
  void LightHim() const;
  void LookForBody(bool isFirstLook);
  void BeginAnew(Vec3 place);
  void FilmHim(float pulledBack, float passed);
  float LensForCompany() const;

  const KillFilm& film;
  KillVictim& victim;
  KillLens& lens;
  CameraBase& camera;
  std::vector<Ref<NpcController>> heap;     // the dead on whom he will lie
  std::vector<Ref<NpcController>> company;  // the living about him
  std::vector<Fellow> fellows;
  float thrown = 0;  // the part of their ways behind them
  const bool isSwimmer;
  const bool canFall;  // he stands
  FallPace pace;
  std::optional<KillStand> stand;
  std::optional<LastShot> lastShot;  // from the moment in which he lands
  Vec3 viewPoint;

  float seconds;  // on the film's own clock
  float progress = 1;
  float secondsSinceHit = 0;
  float secondsBackingAway = 0;
  float airAbove = kAirAboveBody;
  float secondsMoving = 0;     // in game time
  float nextLook = 0;          // in those
  float secondsToFall = 2.2f;  // likewise: then one doesn't wait until he lies still
  float secondsLimp = 0;       // likewise
  float secondsSlow = 0;       // of those, since he has all but stopped
  float nextSinking = 0;       // a try, in those
  bool hasCutInFall = false;
  bool wasStill = false;  // at the last look
};
