#pragma once

#include <functional>
#include <string>

#include "engine/scene/TSingleton.h"

// Leads new players by the hand.
class GuidManager : public TSingleton<GuidManager> {
 public:
  // Shows that row of the table of tips; `closeAction` runs when the player has closed it.
  void ShowGameTipWindow(const std::string& tipId, std::function<void()> closeAction = {});
};
