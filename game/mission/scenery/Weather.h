#pragma once

#include <string>

#include "engine/scene/Component.h"

// In a level: the sky and light of another scene of its district, like "CJ_01_Rain".
class Weather : public Component {
 public:
  std::string scene;

  void OnStart() override;

  DESCRIBE(Weather, (Component), scene)
};
