#pragma once

#include <string>

#include "engine/scene/SceneObject.h"

// Keeps an object of a level on something of the district's that moves, which no reference in the level's file can
// reach: <Carried by="saddle_3"/> rides the carousel.
class Carried : public Component {
 public:
  std::string by;

  void OnStart() override;
  void OnLateFrame() override;

 private:
  Ref<SceneObject> carrier;

  DESCRIBE(Carried, (Component), by)
};
