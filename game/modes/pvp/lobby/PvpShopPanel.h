#pragma once

#include "game/ui/FairyUIBase.h"

struct PvpShopEntity;

// The token shop, of the lobby and of the special modes.
class PvpShopPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  void ReadEndedBoards();
  void ShowCard(ui::Panel& card, const PvpShopEntity& row);
};
