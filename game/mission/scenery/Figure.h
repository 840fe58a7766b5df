#pragma once

#include <string>

#include "engine/scene/Component.h"

// A person who is only scenery: plays one animation on the `Animator` beside it. Nothing harms him; one who belongs to
// the city takes `Fright`.
class Figure : public Component {
 public:
  std::string animId = "101";

  void OnStart() override;

  DESCRIBE(Figure, (Component), animId)
};
