#pragma once

#include "game/ui/FairyUIBase.h"

// Warns that the armour is too thin for a mission, and leads to the armour screen. In the game armour
// never stops a start. Its record is a LevelEquipTipWindowItem.
class LevelEquipTipWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void StartAnyway();
  void GoToArmour();
};
