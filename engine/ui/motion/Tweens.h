#pragma once

#include "engine/base/Math.h"
#include "engine/tween/Tween.h"

// Tweens of the objects of windows. They follow real time, start from the value that they find, and die with their
// object; `Tweens().IsTweening(object)` and `Tweens().KillAll(object)` know them.
namespace ui {

class Image;
class Object;

Tween TweenPosition(Object& object, Vec2 to, float seconds);
Tween TweenX(Object& object, float to, float seconds);
Tween TweenY(Object& object, float to, float seconds);
Tween TweenScale(Object& object, Vec2 to, float seconds);
Tween TweenAlpha(Object& object, float to, float seconds);
Tween TweenRotation(Object& object, float degrees, float seconds);
Tween TweenRotationY(Object& object, float degrees, float seconds);
Tween TweenFill(Image& image, float amount, float seconds);

}  // namespace ui
