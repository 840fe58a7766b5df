#pragma once

#include <memory>

#include "game/ui/FairyUIBase.h"
#include "game/ui/records/TipItem.h"

// The warning before a mission for which the weapon is not the right one. It tells what is lacking, and lets the player
// mend that or start all the same. Its argument is the window manager's `tipItem`.
class ShortageWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void StartAnyway();
  void LeadToRemedy();

  std::shared_ptr<TipItem> tip;
};
