/*
 * Writes the number of a mark and puts it on the wanted side of its stroke, treating the text and
 * its shadow alike and passing over whichever is not set.
 */
#include "game/player/cameras/SightGradElement.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/text/SceneText.h"
#include "game/player/cameras/SightScale.h"

void SightGradElement::SetValue(float newValue) {
  value = newValue;
  // Numbers below 0 bring their own minus, and 0 gets no sign.
  const std::string label = (usePlus && value > 0 ? "+" : "") + SightNumber(value) + unit;
  if (text) text->text = label;
  if (shadow) shadow->text = label;
}

void SightGradElement::SetSide(float side) {
  for (const Ref<SceneText>& number : {text, shadow}) {
    if (!number) continue;
    const Vec3 place = number->Object().LocalPosition();
    // Only the size of the old offset counts, so repeated calls are harmless: 0.3 becomes -0.3 on
    // the left, and stays so.
    number->Object().SetLocalPosition({side * std::abs(place.x), place.y, place.z});
    number->align = side < 0 ? ui::TextAlign::Right : ui::TextAlign::Left;
  }
}

void SightGradElement::SetAbove(bool above) {
  for (const Ref<SceneText>& number : {text, shadow}) {
    if (!number) continue;
    const Vec3 place = number->Object().LocalPosition();
    number->Object().SetLocalPosition({place.x, above ? std::abs(place.y) : -std::abs(place.y), place.z});
  }
}
