#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/base/Ref.h"
#include "game/player/cameras/Framing.h"
#include "game/player/cameras/WatchedDeed.h"

class CameraBase;
class KillLens;
class NpcController;
class PropBase;
class SceneObject;
class VehicleController;
struct HitInfo;

// What comes of the last bullet when that alone doesn't win the mission: a thing bursts, breaks or falls, and one sees
// on whom; somebody lets go of a rope, a wheel or a fuse; or the last who stood in another's way lies there. Of the
// last rope or lock that held somebody back, one sees it break, and whoever is struck is followed to the ground until
// something else happens.
class Consequence {
 public:
  // `reached`: see `Foresight`. `strike` sets it off. `camera` keeps the world slow.
  Consequence(const HitInfo& hit, std::vector<Ref<SceneObject>> reached, std::function<void(Vec3)> strike,
              KillLens& lens, CameraBase& camera);
  ~Consequence();

  // The bullet is there.
  void Begin(Vec3 seenAt);
  bool HasBegun() const { return !strike; }
  // False once nothing more comes of it.
  bool Film(float seconds);
  float Seconds() const { return secondsShown; }
  bool IsAfar() const { return isAfar; }

  // It has won the mission by that deed.
  void AwaitEndOf(const WatchedDeed& won) { deed = won; }
  // Whether the next picture may follow: one has seen the bullet strike, and how a blast spreads.
  bool HasShownDeed() const;

 private:
  std::vector<Framing::Ball> Subject() const;
  Vec3 PlaceToWatch();
  // Who is struck in a car would be a shadow behind its pane.
  void LightUpDriver(const NpcController& person, Vec3 pane);
  void KeepPace();
  bool StaysNear() const;
  // Whether anything has been set off by now, or somebody else falls or has died.
  bool HasSpread() const;
  bool PullsWithOneOther() const;
  // Of those whom it reaches.
  bool HasAnyFallen(float metres) const;
  // A load that falls from on high comes into the picture only at last.
  static bool IsFallingLoad(const Ref<PropBase>& one);
  void FollowStruck(float seconds);
  void FilmFromAfar(float seconds);
  void GoRound(Vec3 middle, float seconds);
  // One drum sets off the next, and its smoke hides them: one goes on to those who are left.
  void LeaveSmoke();
  bool StillHappens();
  // Whoever is free now is on her way, and nothing else is left to do: one sees her go.
  bool WatchArrival();

  Ref<SceneObject> thing;
  Ref<VehicleController> car;  // whose driver was struck
  Ref<SceneObject> lamp;
  Ref<SceneObject> spared;  // by the thing, now that it is shot
  std::vector<Ref<SceneObject>> reached;
  bool hasDone = false;    // and only an arrival is left
  bool hasLeftIt = false;  // the thing
  std::function<void(Vec3)> strike;
  const bool opensWay;                   // for those who are to arrive: one only sees it break
  Ref<NpcController> struck;             // if it isn't a thing, nor somebody in a vehicle
  bool hasSat = false;                   // he: it is soon seen how he falls
  std::vector<Ref<PropBase>> untouched;  // as it struck
  std::vector<float> heightsAtFirst;     // of those whom it will reach
  bool isAfar = false;
  float secondsAfar = 0;
  float heightFromAfar = 0;  // of the last of them, at first
  std::optional<WatchedDeed> deed;
  float secondsSinceDeed = 0;
  KillLens& lens;
  CameraBase& camera;
  Vec3 struckAt;
  Vec3 shot;
  Vec3 place;      // where it is watched from
  float turn = 1;  // which way the camera goes round him: away from the others, or they would come before him
  Vec3 viewPoint;
  float secondsShown = 0;
  float secondsStill = 0;
  float speed = 0;  // of all of them together
  Vec3 lastSum;     // of all their places
};
