#pragma once

#include "engine/scene/SceneObject.h"

// Some models bring a second shape, for after the shot; the colliders go with the first. False for those that don't.
inline bool ShowBroken(SceneObject& model, std::string_view shape = "broken") {
  SceneObject* const whole = model.Descendant("whole");
  SceneObject* const broken = model.Descendant(shape);
  if (!whole || !broken) return false;
  whole->SetActive(false);
  broken->SetActive(true);
  return true;
}
