#pragma once

#include <functional>
#include <vector>

#include "engine/base/Ref.h"
#include "game/player/cameras/Framing.h"

class CameraBase;
class KillLens;
class NpcController;
class SceneObject;
struct HitInfo;

// What comes of the last bullet when that alone doesn't win the mission: a thing bursts, breaks or falls, and one sees
// on whom; somebody lets go of a rope, a wheel or a fuse; or the last who stood in another's way lies there. Of the
// last rope or lock that held somebody back, one sees it break, and the last guard is followed to the ground.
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

 private:
  std::vector<Framing::Ball> Subject() const;
  Vec3 PlaceToWatch();
  // Who is struck in a car would be a shadow behind its pane.
  void LightUpDriver(const NpcController& person, Vec3 pane);
  void FollowGuard(float seconds);
  void GoRound(Vec3 middle, float seconds);
  bool StillHappens();
  // Whoever is free now is on her way, and nothing else is left to do: one sees her go.
  bool WatchArrival();

  Ref<SceneObject> thing;
  Ref<SceneObject> lamp;
  std::vector<Ref<SceneObject>> reached;
  bool hasDone = false;  // and only an arrival is left
  std::function<void(Vec3)> strike;
  const bool opensWay;         // for those who are to arrive: one only sees it break
  Ref<NpcController> guard;    // who stood in their way, if he isn't in a vehicle
  bool strikesPerson = false;  // in the open, who then lets go of something
  KillLens& lens;
  CameraBase& camera;
  Vec3 struckAt;
  Vec3 shot;
  Vec3 place;      // where it is watched from
  float turn = 1;  // which way the camera goes round him: away from the others, or they would come before him
  Vec3 viewPoint;
  float secondsShown = 0;
  float secondsStill = 0;
  Vec3 lastSum;  // of all their places
};
