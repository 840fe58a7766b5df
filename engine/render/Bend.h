#pragma once

#include <array>

#include "engine/base/Shapes.h"
#include "engine/scene/Component.h"

// Beside a camera: in its picture the world along z follows a road that bends, climbs and leans. Nothing else knows:
// the world itself stays straight and level, and so do its shadows.
class Bend : public Component {
 public:
  // Which way the road leads in one place.
  struct Way {
    float heading = 0;  // radians to the right
    float slope = 0;    // metres up for each metre ahead
    float lean = 0;     // metres up for each metre to the right
  };

  static constexpr int kPlaces = 9;
  static constexpr float kStep = 50;  // metres from one to the next
  using Ways = std::array<Way, kPlaces>;

  // As View.glsl has it: where the road's middle lies, seen from the eye, with its lean; and which way it leads there.
  // The fourth number of each way tells how far ahead the first place is.
  struct Road {
    std::array<Vec4, kPlaces> middles;
    std::array<Vec4, kPlaces> ways;
  };

  // The first of the ways is that at `start`, which the eye has just passed. It looks along the road, wherever that
  // leads.
  void Follow(Vec3 newEye, float start, const Ways& along);

  // Where the picture shows what is at that point.
  Vec3 Shown(Vec3 point) const;
  // What holds all of a thing as it is shown.
  Bounds Around(const Bounds& thing) const;

  const Way& AtEye() const { return atEye; }
  const Road& Shape() const { return road; }

 private:
  Vec3 eye;
  Way atEye;
  Road road;

  DESCRIBE(Bend, (Component))
};
