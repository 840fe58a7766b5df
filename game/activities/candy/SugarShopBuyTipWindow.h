#pragma once

#include "game/ui/FairyUIBase.h"

struct SugarShopEntity;

// Asks before candy is spent, and makes the purchase. Its argument is a `SugarShopBuyTipWindowItem`.
class SugarShopBuyTipWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  void Buy();
  void Deliver();

  const SugarShopEntity* row = nullptr;
  int price = 0;
};
