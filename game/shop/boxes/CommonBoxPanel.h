#pragma once

#include "game/progression/luck/ItemSnatch.h"
#include "game/sdk/LogTypes.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/panels/EquipmentPanel.h"

// Sells and opens the two loot boxes. A box that the player holds is used before his diamonds.
class CommonBoxPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { Refresh(); }
  void OnFrame() override { SetBtnFree(); }

 private:
  void Refresh();
  // The price of a button that takes so many of the held boxes, and else diamonds.
  void ShowPrice(std::string_view button, ItemType box, int boxes, int diamonds) const;
  void SetBtnFree() const;
  void CheckGuid();

  void OpenNormal();
  void OpenFree();
  void OpenSpecial();
  void OpenTen();
  // Opens the shortage window when there are too few.
  static bool PayDiamonds(int price, StreamEventType purchase);
  void GetReward(GetTreasureType type, bool ten);

  void OpenOdds(bool ofSpecial);
  void GoBack();

  PanelName::Id cameFrom = PanelName::EquipmentPanel;
};
