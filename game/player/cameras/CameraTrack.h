#pragma once

#include <array>
#include <functional>

#include "engine/base/Math.h"
#include "game/player/cameras/BulletRoute.h"

// Where the kill camera rides beside a bullet. The world all but stands still meanwhile, so the whole ride is planned
// at the start: it takes the side with more room, and wherever a wall or a person is in the way it tucks in behind the
// bullet in good time.
class CameraTrack {
 public:
  // From the bullet to the camera, in the route's axes, by progress.
  using Offsets = std::function<Vec3(float progress)>;

  // With as much room on both sides, it ends on the one that `face` points to.
  CameraTrack(const BulletRoute& route, Offsets offsets, Vec3 face);

  Vec3 At(float progress) const;
  // 1 as authored, -1 with left and right swapped.
  float Side() const { return side; }

 private:
  static constexpr int kSteps = 80;
  // 1 where the camera is as far out as it wishes, 0 right behind the bullet.
  using Freedoms = std::array<float, kSteps + 1>;

  static float ProgressAt(int step) { return static_cast<float>(step) / kSteps; }
  float Freedom(float progress) const;
  Vec3 Place(float progress, float freedom) const;
  bool IsClear(int step, float freedom) const;
  Freedoms Plan() const;

  BulletRoute route;
  Offsets offsets;
  float side = 1;
  Freedoms freedoms{};
};
