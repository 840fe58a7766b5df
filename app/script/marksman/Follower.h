#pragma once

#include <optional>

#include "app/script/Thumb.h"
#include "engine/base/Vector.h"

class Camera;
class ScriptedPlayer;

// A practised thumb that brings the line of fire onto a point and keeps it there. It is no quicker than a real one,
// and needs a moment to notice that its point has changed its pace.
class Follower {
 public:
  explicit Follower(ScriptedPlayer& player);

  // One stroke, and so at least a frame. `miss` is by how many pixels he believes the point to lie elsewhere.
  void Follow(const Camera& camera, Vec3 point, Vec2 miss = {});
  // Before another point.
  void Forget();
  // Before the thumb is needed for something else.
  void LetGo();

  bool HasLooked() const { return last.has_value(); }
  // Degrees between the line of fire and where he wants it, before the last stroke.
  float Error() const { return Length(error); }
  // Degrees a second at which the point moves.
  Vec2 Pace() const { return pace; }
  // Whether he has had it for a moment.
  bool IsSteady(const Camera& camera) const;
  // How long a turn by so many degrees takes him with this camera as it is.
  static float SecondsToTurn(const Camera& camera, float degrees);

 private:
  struct Glance {
    double time;
    Vec3 view;
    Vec3 sight;
  };

  Thumb thumb;
  std::optional<Glance> last;
  Vec2 error;
  Vec2 pace;
  Vec2 habit;  // degrees a frame that he has learnt to add
  float fieldOfView = 0;
  int steadyFrames = 0;
};
