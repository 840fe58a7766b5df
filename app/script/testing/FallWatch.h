#pragma once

#include <string>

#include "app/script/testing/FallMarks.h"
#include "engine/base/Ref.h"

class Camera;
class NpcController;

// Looks at who is shot while a film follows his fall, and tells how much of him it shows: a fall that loses its man is
// found without a picture being drawn. So is a dead man who gets up again, stands on his head or lies in the air.
class FallWatch : public Tracked {
 public:
  FallWatch();

  // After each frame.
  void Look();
  // The share of him that was in the picture and unhidden, look after look.
  void Report() const;

 private:
  void MeasureRise();

  Ref<NpcController> fallen;
  std::string name;
  std::string shares;
  std::string clip;  // by which he falls, unless he is limp
  double nextLook = 0;
  int looks = 0;
  int looksUntilLimp = 0;
  FallMarks marks;
  float least = 1;
  float highest = 0;  // his hips so far, in metres
  float lowest = 0;
  float rise = 0;
  float fromSoles = 0;  // seconds for which one sees him from there
  bool isFilmed = false;
  Ref<Camera> view;     // of the film
  bool isOver = false;  // his last picture has begun, or another film
};
