#pragma once

#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"

class Animator;

// Whether the figure stands or walks, if need be with bent knees.
bool IsUpright(const Animator& figure);
// Whether it stands as straight as a clip of a fall begins.
bool IsAtFullHeight(const Animator& figure);
// Whether it sits on a saddle: as high as one who stands, but its feet carry nothing.
bool IsAstride(const Animator& figure);
// Whether it sits, kneels or lies.
bool IsDown(const Animator& figure);
// Whether it sits so high that only a seat can hold it: its feet carry nothing.
bool IsSeated(const Animator& figure);

// The first moment of a death for which there is no clip, on the object of the figure's animator: instead of moving, it
// sags with the push, at the animator's pace.
class Slump : public Component {
 public:
  // In a car it sinks back, whichever way it is pushed: bowed over the wheel, it would hide its face.
  enum class Seat { Open, Backrest };

  static void Begin(Animator& figure, Vec3 push, Seat seat);
  // Says whether it did.
  static bool End(Animator& figure);

  void OnFrame() override;

 private:
  struct Bend {
    Ref<SceneObject> bone;
    Quat from;
    Quat to;
  };

  void Add(SceneObject* bone, Vec3 worldAxis, float degrees);

  Ref<Animator> figure;
  std::vector<Bend> bends;
  float seconds = 0;
};
