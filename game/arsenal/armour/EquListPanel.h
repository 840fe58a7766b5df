#pragma once

#include <string>

#include "game/progression/armour/EquipMentDatas.h"
#include "game/ui/FairyUIBase.h"

// The wardrobe: the six slots, and all pieces for the chosen one. An owned piece opens its window, any other a preview.
class EquListPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { Refresh(); }

 private:
  void Refresh();
  void ShowPiece(ui::Panel& card, const std::string& id);
  void Choose(BeWearingType chosen);
  void Open(const std::string& id);
  void OnWorn(int wornSlot);
  void AskWhichModifier();
  void GoBack();

  BeWearingType slot = BeWearingType::头部;
};
