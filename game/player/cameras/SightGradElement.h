#pragma once

#include <string>

#include "engine/scene/Component.h"

class SceneText;

// A numbered mark of the reticle.
class SightGradElement : public Component {
 public:
  std::string unit;
  bool usePlus = false;  // before numbers above 0
  Ref<SceneText> text;
  Ref<SceneText> shadow;  // keeps the number readable against a bright wall

  float Value() const { return value; }
  void SetValue(float newValue);
  // For a number that stands beside its stroke: -1 puts it on the left, 1 on the right.
  void SetSide(float side);
  // Likewise above or below it.
  void SetAbove(bool above);

 private:
  float value = 0;

  DESCRIBE(SightGradElement, (Component), unit, usePlus, text, shadow)
};
