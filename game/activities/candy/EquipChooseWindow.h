#pragma once

#include <string>

#include "game/ui/FairyUIBase.h"

// The choice of one piece of the snowman's suit, once the candy shop's suit row is paid for. It can't be cancelled. Its
// argument is a `SugarShopBuyTipWindowItem`.
class EquipChooseWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { UpdateEquipList(); }

 private:
  void UpdateEquipList();
  void Claim();

  std::string UnlockEquipID;  // empty until a piece is chosen
};
