#pragma once

#include "game/ui/FairyUIBase.h"

struct SugarShopEntity;

// The candy shop: a card for each row of its table, and the player's candy.
class SugarShopPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { RefreshList(); }

 private:
  void RefreshList();
  void ShowCard(ui::Panel& card, const SugarShopEntity& row);
  void Buy(const SugarShopEntity& row) const;
  void ToggleInfo();
  void HideInfo();
  void GoBack();
};
