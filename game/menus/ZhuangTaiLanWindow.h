#pragma once

#include "game/menus/ItemCounter.h"
#include "game/ui/FairyUIBase.h"

// The status bar along the top: the player's level, and his stamina or tickets. In the menus it brings the counters of
// ZhuangtaiWindow with it. It hears from the screens what they need.
class ZhuangTaiLanWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;
  void OnLanguageChange() override;
  void OnDestroy() override;

  // Whether the button of the settings is there.
  void SetSetWindow(bool open);
  // The look over a mission: stamina and settings alone.
  void SetSetButton();
  // Stamina, or else the tickets of the duels.
  void SetPvETurn(bool stamina);
  // Takes coins and diamonds away while a lead is chosen, and brings them back.
  void ShowLeadPanel();
  void HideLeadPanel();

 private:
  void ShowLevel();
  void ShowRefill();
  void PlaceCounters();

  ItemCounter refill;  // stamina or tickets
  bool showsStamina = true;
};
