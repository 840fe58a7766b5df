#pragma once

#include "game/ui/FairyUIBase.h"

// Lists what a loot box can hold, by quality. `LootBoxes::IsSpecial` says which box.
class BoxProbabilityPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { Refresh(); }

 private:
  void Refresh() const;
  void Close();
};
