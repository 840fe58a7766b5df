#pragma once

#include "engine/scene/Component.h"

// The car that has just won, with its upgrades, its dents and the road's dirt, for the picture of the win.
class WinnersCar : public Component {
 public:
  void OnCreate() override;

  DESCRIBE(WinnersCar, (Component))
};
