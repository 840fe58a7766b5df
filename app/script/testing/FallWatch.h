#pragma once

#include <string>

#include "engine/base/Ref.h"

class Camera;
class NpcController;

// Looks at who is shot while a film follows his fall, and tells how much of him it shows: a fall that loses its man is
// found without a picture being drawn.
class FallWatch : public Tracked {
 public:
  FallWatch();

  // After each frame.
  void Look();
  // The share of him that was in the picture and unhidden, look after look.
  void Report() const;

 private:
  Ref<NpcController> fallen;
  std::string name;
  std::string shares;
  double nextLook = 0;
  int looks = 0;
  float least = 1;
  bool isFilmed = false;
  Ref<Camera> view;     // of the film
  bool isOver = false;  // his last picture has begun, or another film
};
