/*
 * Makes the tweens that bring one value of an object to a given end in real time. The functions
 * differ in the getter and setter they name; TweenOf binds these to the object and hands them to
 * the Tweener.
 */
#include "engine/ui/motion/Tweens.h"

#include "engine/tween/Tweener.h"
#include "engine/ui/objects/Image.h"

namespace ui {
namespace {

// `std::invoke` lets the getter be a member function or a lambda. Both closures refer to the
// target without owning it, so the tween must end with it; the target itself is passed to `To` as
// well.
template <class Target, class Getter, class T>
Tween TweenOf(Target& target, Getter get, void (Target::*set)(T), T to, float seconds) {
  const auto read = [&target, get] { return std::invoke(get, target); };
  const auto write = [&target, set](T value) { (target.*set)(value); };
  return Tweens().To(target, read, to, seconds, write).SetClock(TimeBase::Real);
}

}  // namespace

Tween TweenPosition(Object& object, Vec2 to, float seconds) {
  return TweenOf(object, &Object::Position, &Object::SetPosition, to, seconds);
}

// Moves the position, unlike Property::X, which moves the offset. The setter takes one axis, so
// the getter has to pick the same one out of the Vec2.
Tween TweenX(Object& object, float to, float seconds) {
  return TweenOf(
      object, [](Object& moved) { return moved.Position().x; }, &Object::SetX, to, seconds);
}

Tween TweenY(Object& object, float to, float seconds) {
  return TweenOf(
      object, [](Object& moved) { return moved.Position().y; }, &Object::SetY, to, seconds);
}

Tween TweenScale(Object& object, Vec2 to, float seconds) {
  // SetScale is overloaded, and the cast names the one that takes both sides.
  return TweenOf(object, &Object::Scale, static_cast<void (Object::*)(Vec2)>(&Object::SetScale), to, seconds);
}

Tween TweenAlpha(Object& object, float to, float seconds) {
  return TweenOf(object, &Object::Alpha, &Object::SetAlpha, to, seconds);
}

Tween TweenRotation(Object& object, float degrees, float seconds) {
  return TweenOf(object, &Object::Rotation, &Object::SetRotation, degrees, seconds);
}

Tween TweenRotationY(Object& object, float degrees, float seconds) {
  return TweenOf(object, &Object::RotationY, &Object::SetRotationY, degrees, seconds);
}

Tween TweenFill(Image& image, float amount, float seconds) {
  return TweenOf(image, &Image::FillAmount, &Image::SetFillAmount, amount, seconds);
}

}  // namespace ui
