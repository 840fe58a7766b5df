#include "game/player/cameras/SightGradElement.h"

#include "engine/ui/text/SceneText.h"
#include "game/player/cameras/SightScale.h"

void SightGradElement::SetValue(float newValue) {
  value = newValue;
  const std::string label = (usePlus && value > 0 ? "+" : "") + SightNumber(value) + unit;
  if (text) text->text = label;
  if (shadow) shadow->text = label;
}
