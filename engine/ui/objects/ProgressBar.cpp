/*
 * Turns a value between two bounds into a share from 0 to 1 and shows it as the length or fill of
 * a child and as text. Setters and tween steps all go through Change, which redraws only when
 * something differs. Show is virtual, so a derived bar can move further parts on the same
 * occasions.
 */
#include "engine/ui/objects/ProgressBar.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/tween/Tweener.h"
#include "engine/ui/objects/Image.h"

namespace ui {

template <class T>
void ProgressBar::Change(T& field, T newValue) {
  if (field == newValue) return;
  field = newValue;
  Show();
}

void ProgressBar::SetValue(float newValue) {
  // Otherwise the tween's next step would overwrite the new value.
  tween.Kill();
  Change(value, newValue);
}

Tween ProgressBar::TweenValue(float target, float seconds) {
  tween.Kill();
  // Calls Change, not SetValue, which would kill the tween from within its own step.
  const auto step = [this](float reached) { Change(value, reached); };
  tween = Tweens().Value(*this, value, target, seconds, step).SetClock(TimeBase::Real);
  return tween;
}

void ProgressBar::SetMin(float newMin) { Change(min, newMin); }
void ProgressBar::SetMax(float newMax) { Change(max, newMax); }
void ProgressBar::SetDirection(FillDirection newDirection) { Change(direction, newDirection); }
void ProgressBar::SetCaption(Caption newCaption) { Change(caption, newCaption); }

// Bounds that are equal or reversed give 0 and never divide. With bounds 20 and 70, 45 gives 0.5.
float ProgressBar::Share() const { return max > min && value > min ? std::min(1.f, (value - min) / (max - min)) : 0; }

Axis ProgressBar::GetAxis() const {
  return direction == FillDirection::Down || direction == FillDirection::Up ? Axis::Y : Axis::X;
}

void ProgressBar::Show() {
  Object* bar = Find("bar");
  if (auto* image = dynamic_cast<Image*>(bar)) {
    image->SetFillAmount(Share());
  } else if (bar) {
    Placement sized = bar->GetPlacement();
    Span& span = sized.spans[GetAxis()];
    span.size = Dimension::Share(Share());
    // Pins the end the bar grows from and leaves the opposite one open, so that the size decides
    // where it stops.
    span.start = RunsBackwards() ? Dimension() : Dimension::Units(0);
    span.end = RunsBackwards() ? Dimension::Units(0) : Dimension();
    bar->SetPlacement(sized);
  }
  if (Find("title")) ShowCaption();
}

void ProgressBar::ShowCaption() {
  constexpr float kPercent = 100;
  constexpr float kRoundingSlack = 0.001f;  // 29 of 100 must not read 28 %
  // Cut off, not rounded: 99.5 of 100 reads 99%.
  if (caption == Caption::Percent) SetTitle(Format("{0}%", ToInt(Share() * kPercent + kRoundingSlack)));
  if (caption == Caption::Value) SetTitle(Format("{0}", RoundToInt(value)));
  // The value is not limited here, so 120 of 100 reads "120/100".
  if (caption == Caption::ValueOfMax) SetTitle(Format("{0}/{1}", RoundToInt(value), RoundToInt(max)));
}

}  // namespace ui
