#pragma once

#include <array>
#include <functional>

#include "engine/base/Math.h"
#include "game/player/cameras/BulletRoute.h"
#include "game/player/cameras/Framing.h"

// Where the kill camera rides beside a bullet. The world all but stands still meanwhile, so the whole ride is planned
// at the start. It ends where one sees the victim and his face: on either side, and if he is struck from behind,
// farther round him. Wherever a wall or a person is in the way it tucks in behind the bullet in good time.
class CameraTrack {
 public:
  // From the bullet to the camera, in the route's axes, by progress.
  using Offsets = std::function<Vec3(float progress)>;

  // The victim must be on `Layer_Display`, or he would hide himself.
  struct Victim {
    Framing::Subject closeUp;
    Vec3 face;  // the direction
  };

  CameraTrack(const BulletRoute& route, Offsets offsets, const Victim& victim);

  Vec3 At(float progress) const;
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

  static float ProgressAt(int step) { return static_cast<float>(step) / kSteps; }
  float Freedom(float progress) const;
  Vec3 Place(float progress, float freedom) const;
  bool IsClear(int step, float freedom) const;
  Freedoms Plan() const;

  // What an ending is worth, and how much of that is left by what stands in the way.
  float WorthOfFace(const Victim& victim) const;
  float ShareOfClearView(const Victim& victim) const;
  static float ShareOfRoom(const Freedoms& plan);

  BulletRoute route;
  Offsets offsets;
  Ending ending;
  Freedoms freedoms{};
};
