#pragma once

#include "engine/base/Math.h"
#include "game/core/Layers.h"

// Whom or what CameraDeath is to see: how much of him can be seen from `eye`, and from where best.
struct FilmStar {
  // Alive, or a thing; gets away in a vehicle; is about to fall on the spot; or dead anyhow.
  enum class State { Lives, DrivesOff, Falls, Dead };

  // What can hide it.
  static constexpr LayerMask kWalls = LayerMask::Of({Layer_Scene, Layer_Vehicle, Layer_Collider});
  static constexpr LayerMask kPeople = LayerMask::Of({Layer_Npc});

  static constexpr float kWorthOfOtherSide = 0.9f;
  static constexpr float kWorthOfBackdrop = 0.4f;

  Vec3 place;
  float ownRoom = 0;  // metres about it in which nothing counts as hiding it
  State state = State::Lives;
  float worthOfBack = kWorthOfOtherSide;
  float worthOfBackdrop = kWorthOfBackdrop;
  Vec3 gaze{};  // or the way over an edge; zero where his face doesn't matter

  // A thing of the level's that is nearer to the star than `ownRoom` doesn't hide it; somebody who stands beside the
  // dead does, but then so would one who lives hide himself.
  bool IsInSight(Vec3 eye, Vec3 point) const;
  bool IsInSight(Vec3 eye) const { return IsInSight(eye, place); }
  // Of a body, or of what it will be.
  float ShareInSight(Vec3 eye) const;
  // The wish itself if the star can be seen from there before a deep backdrop; else another side, or from higher up,
  // short of the wall. All of it from the star. Zero if there is none.
  Vec3 OffsetWithFreeSight(Vec3 wish) const;

  // Of a drum that has burst before.
  bool IsBehindSmoke(Vec3 eye) const;

  // Where somebody whom a bullet has struck will lie.
  static Vec3 OnGroundBelow(Vec3 watched);

 private:
  // Whether a post or a line stands before the star or cuts off the place right beside it. It would part the picture,
  // and slips between the few rays that look for what hides somebody.
  bool IsCrossed(Vec3 eye) const;
};
