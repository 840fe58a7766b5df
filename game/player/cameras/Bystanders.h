#pragma once

#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"

class Camera;
class NpcController;
class Renderer;

namespace Keepsake {
struct View;
}

// Those who stand about one who has died, as a cut ends the picture of it. Nobody may vanish by that: whom the next one
// leaves out, since its edge would cut him off or he would stand before the lens, stands elsewhere in it.
class Bystanders {
 public:
  Bystanders() = default;
  // Whom `camera` shows at this moment.
  Bystanders(const Camera& camera, const NpcController& dead);

  // Where there is room for all of him.
  void Return(const NpcController& dead, const Keepsake::View& view) const;

  // Who flees towards the dead stops before he runs over him and past the lens. To be called several times a second.
  static void HoldBack(const NpcController& dead, Vec3 eye);

 private:
  struct Person {
    Ref<NpcController> somebody;
    std::vector<Ref<Renderer>> parts;
  };

  std::vector<Person> people;
};
