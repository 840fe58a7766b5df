#pragma once

#include "game/ui/FairyUIBase.h"

// The token shop's question before a purchase.
class PvpShopBuyTipWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
};
