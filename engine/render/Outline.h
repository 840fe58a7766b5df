#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

// A coloured line around the solid meshes of its object and all below it, in the pictures of cameras that have an
// `OutlineEffect`, which says whether it shows through walls.
class Outline : public Component {
 public:
  enum class Fade { No, Yes };

  Color color{1, 0.92f, 0.02f, 1};
  bool occluder = false;  // hides the outlines behind it

  bool IsOn() const { return on; }
  void SetOn(bool newOn, Fade fade = Fade::No);
  // From 0 to 1, as far as it has faded in.
  float Strength() const;

  void OnEnable() override;
  void OnDisable() override;

 private:
  bool on = false;
  double endOfFade = 0;

  DESCRIBE(Outline, (Component), color, occluder, on)
};
