#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/objects/Label.h"

namespace ui {

NAMED_ENUM(Caption, None, Percent, Value, ValueOfMax);

// Shows where a value stands between two bounds. Its child "bar" takes that share of its parent's length (an image is
// filled instead), and its title is written whenever value or bounds change: one that is set afterwards stays.
class ProgressBar : public Label {
 public:
  float Value() const { return value; }
  void SetValue(float newValue);  // ends a tween; may lie outside the bounds
  Tween TweenValue(float target, float seconds);
  float Min() const { return min; }
  void SetMin(float newMin);
  float Max() const { return max; }
  void SetMax(float newMax);
  float Share() const;  // 0 to 1

  void SetDirection(FillDirection newDirection);
  void SetCaption(Caption newCaption);

  void OnBuilt() override { Show(); }

 protected:
  virtual void Show();
  Axis GetAxis() const;
  bool RunsBackwards() const { return direction == FillDirection::Left || direction == FillDirection::Up; }

 private:
  template <class T>
  void Change(T& field, T newValue);
  void ShowCaption();

  float value = 0;
  float min = 0;
  float max = 100;
  FillDirection direction = FillDirection::Right;
  Caption caption = Caption::Percent;
  Tween tween;
};

}  // namespace ui
