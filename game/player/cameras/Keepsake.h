#pragma once

#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"

class NpcController;

// What tells in his last picture who he was, or what he was about: a thing that the mission names. It slips from the
// dead, and comes to lie where the camera sees both.
class Keepsake : public Component {
 public:
  struct View {
    Vec3 place;
    Quat rotation;
    float slope = 0;  // from the middle of the picture to its upper edge, one metre before the lens
    float aspect = 1;
  };

  // Nothing where the mission names none, or no place by him is free and in sight.
  static void Lay(const NpcController& person, const View& view);

  void OnLateFrame() override;

 private:
  Vec3 from;
  Vec3 place;
  Quat rotation;
  float seconds = 0;
};
