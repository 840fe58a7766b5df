#pragma once

#include <array>

#include "engine/base/Shapes.h"
#include "engine/scene/Component.h"

class SceneObject;

// On the root of a person's model: his fingers close round what hangs in a hand, as far as it is thick, and the other
// hand's round the same thing where it lies in that, too. Clips only bring hands there.
class Grasp : public Component {
 public:
  void OnStart() override;
  void OnLateFrame() override;

 private:
  struct Hand {
    Ref<SceneObject> palm;  // where things hang
    Ref<SceneObject> fingers;
    Ref<SceneObject> held;
    Bounds reach;       // of what it holds, seen from the palm
    float degrees = 0;  // by which that closes it
  };

  static void Take(Hand& hand, SceneObject* thing);
  static void Close(const Hand& hand, float degrees);

  std::array<Hand, 2> hands;

  DESCRIBE(Grasp, (Component))
};
