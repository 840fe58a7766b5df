#pragma once

#include <string>

#include "engine/scene/Component.h"

// A person who is only scenery: plays one animation on the `Animator` beside it. Bullets and panics pass him by.
class Figure : public Component {
 public:
  std::string animId = "101";

  void OnStart() override;

  DESCRIBE(Figure, (Component), animId)
};
