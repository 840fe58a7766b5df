#pragma once

#include "game/progression/armour/EquipMentDatas.h"
#include "game/ui/FairyUIBase.h"

// The armour screen: the player as he is dressed, and what that makes of him.
class EquipmentPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  void ShowFigure();
  void ShowBonuses();
  void OpenList(BeWearingType slot);
  void OpenBoxes();
  void OpenModes();
  void GoBack();
};
