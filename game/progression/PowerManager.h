#pragma once

#include <string>

#include "engine/scene/TSingleton.h"
#include "game/progression/ItemRefill.h"

// Refills stamina, up to the cap that the platform sets. It must exist before the clock is first settled.
class PowerManager : public TSingleton<PowerManager>, public ItemRefill {
 public:
  PowerManager();

  void OnCreate() override;
  void OnFrame() override { Step(); }

  std::string GetPowerNum() const { return ToText(Count()); }
  void RefreshCap();

  DESCRIBE(PowerManager, (Component))
};
