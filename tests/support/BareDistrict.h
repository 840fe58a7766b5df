#pragma once

#include <string>

#include "engine/district/District.h"
#include "engine/scene/World.h"

// Puts a district in place of the present one, without the life that the game's scenes add to it.
inline bool LoadBareDistrict(const std::string& scene) {
  constexpr int kLayerOfScenery = 15;
  if (District::Instance) Destroy(District::Instance->Object());
  SceneObject& object = Objects().Create("District");
  object.layer = kLayerOfScenery;
  return object.Add<District>().SetScene(scene);
}
