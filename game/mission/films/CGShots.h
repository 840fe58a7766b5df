#pragma once

#include <optional>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/tween/Ease.h"

// Works the `Camera` beside it through the shots of a cut-scene. Each lasts until the cut to the next one, and the last
// until the cut-scene ends.
//
//   <Shot at="4" from="0 1.6 3" to="0 1.4 2" look="0 1.2 0" fov="35"/>
class CGShots : public Component {
 public:
  struct Shot {
    float at = 0;            // seconds from the start
    Ref<SceneObject> space;  // whose axes the points are in, also while it moves; none: the cut-scene's
    Vec3 from;
    std::optional<Vec3> to;
    Vec3 look;
    std::optional<Vec3> lookTo;
    float fov = 40;
    std::optional<float> defocus;  // of the place, from 0 to 1; none: the nearer it looks, the more
    float roll = 0;                // at first; it ends level
    float hold = 0;                // the move is over this many seconds before the shot is
    Ease ease = Ease::InOutSine;

    DESCRIBE(Shot, (), at, space, from, to, look, lookTo, fov, defocus, roll, hold, ease)
  };

  std::vector<Shot> shots;  // in their order

  void OnLateFrame() override;

  DESCRIBE(CGShots, (Component), shots)
};
