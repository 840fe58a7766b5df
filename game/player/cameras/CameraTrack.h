#pragma once

#include <array>
#include <functional>
#include <optional>

#include "engine/base/Math.h"
#include "game/player/cameras/BulletRoute.h"
#include "game/player/cameras/Framing.h"

// Where the kill camera rides beside a bullet. The world all but stands still meanwhile, so the whole ride is planned
// at the start. It ends where one sees the victim and his face: on either side, and if he is struck from behind,
// farther round him. Wherever a wall or a person is in the way it tucks in behind the bullet in good time.
//
// A film may also leave the bullet under way, and await it beside the victim. Every film does where no ride would end
// with him in sight. And it may wait half way, where the bullet passes it by.
class CameraTrack {
 public:
  // From the bullet to the camera, in the route's axes, by progress.
  using Offsets = std::function<Vec3(float progress)>;

  // The victim must be on `Layer_Display`, or he would hide himself.
  struct Victim {
    Framing::Subject closeUp;     // head and wound
    const NpcController* person;  // null for a thing
  };

  // How it leaves the bullet.
  struct Cut {
    float at = 1;     // progress; at 1 it would rather ride on
    float turn = 70;  // degrees round the victim, from the side of the shot
    float orbit = 0;  // how much farther round him it begins
    float lift = 0;   // how steeply it looks down on him, or up to him
    bool showsFeet = false;
    float distance = 1.1f;  // from him, by that of a ride's ending
    // Between these two it waits half way; until `kFromStart` it doesn't.
    float waysideFrom = kFromStart;
    float waysideUntil = kFromStart;
  };
  static constexpr float kFromStart = -0.1f;

  CameraTrack(const BulletRoute& route, Offsets offsets, const Victim& victim, const Cut& cut);

  Vec3 At(float progress) const;
  // For a place beside the victim.
  bool HasLeftBullet(float progress) const { return lookout && progress >= lookout->from; }
  // Where on its route the bullet is shown. Half way, that is where it tears past something of the place.
  float OnRoute(float progress) const { return IsPassedBy(progress) ? progress + toThing : progress; }
  // For a place half way, which the bullet passes.
  bool IsPassedBy(float progress) const { return wayside && progress >= waysideFrom && progress < waysideUntil; }
  // 1 as authored, -1 with left and right swapped.
  float Side() const { return ending.side; }

 private:
  static constexpr int kSteps = 80;
  // 1 where the camera is as far out as it wishes, 0 right behind the bullet.
  using Freedoms = std::array<float, kSteps + 1>;

  struct Ending {
    float side = 1;
    float swing = 0;  // degrees round the victim, from the bullet's side of him
  };

  // Where it awaits the bullet.
  struct Lookout {
    float from = 1;  // progress
    Vec3 middle;     // of the victim
    Vec3 toCamera;   // at the impact
    // How much it still has to come round him, in degrees, and nearer, as a share of its distance.
    float orbit = 0;
    float farther = 0;
  };

  static float ProgressAt(int step) { return static_cast<float>(step) / kSteps; }
  float Freedom(float progress) const;
  Vec3 Place(float progress, float freedom) const;
  bool IsClear(int step, float freedom) const;
  Freedoms Plan() const;

  // Returns what its ending is worth, up to 1.
  float PlanRide(const Victim& victim);
  // Only if that is worth more.
  void PlanLookout(const Victim& victim, const Cut& cut, float worthOfRide);
  float DepthAtFirst(float side) const;
  // Whether the bullet flies the same way through the picture, left or right, as when it leaves the muzzle.
  bool KeepsDirection(Vec3 toCamera) const;
  bool KeepsWayOfRunner(const Victim& victim, const Lookout& next, float orbit);
  // If it doesn't, the camera rides on its other side, where that has room.
  void KeepDirection(Vec3 toCamera);
  void PlanWayside();
  struct Passage {
    float progress;
    Vec3 towardsThing;  // in the axes of the flight
  };
  Passage PassageByThing() const;

  // What a place is worth, and how much of that is left by what stands in the way.
  static float WorthOfFace(const Victim& victim, Vec3 place);
  float WorthOfFlight(Vec3 toCamera) const;
  static float ShareOfClearView(const Victim& victim, Vec3 place);
  static float ShareOfForeground(const Lookout& lookout);
  static float ShareOfRoom(const Freedoms& plan);

  BulletRoute route;
  Offsets offsets;
  Ending ending;
  Freedoms freedoms{};
  std::optional<Lookout> lookout;
  std::optional<Vec3> wayside;
  float toThing = 0;  // progress, from half way
  float waysideFrom = kFromStart;
  float waysideUntil = kFromStart;
};
