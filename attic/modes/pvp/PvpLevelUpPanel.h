#pragma once

#include <functional>
#include <string>

#include "game/ui/FairyUIBase.h"

// The argument of PvpLevelUpPanel.
struct PvpLevelUpPanelItem : ActionItemBase {
  std::function<void()> closeAction;
  std::string iconUrl;
};

// Celebrates a new tier.
class PvpLevelUpPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
};
