#pragma once

#include <memory>

#include "game/ui/FairyUIBase.h"
#include "game/ui/records/TipItem.h"

// Warns that the weapon falls short of a mission, and leads to the weapon library or the older upgrade window. An older
// form of `ShortageWindow`. Its argument is the window manager's `tipItem`.
class LevelTipPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void RenderStat(int index, ui::Panel& row);
  void LeadToRemedy();
  void StartAnyway();
  void Close();

  std::shared_ptr<TipItem> tip;
};
