#pragma once

#include "game/ui/FairyUIBase.h"

// Asks before a weapon is bought. Its question is `FairyUIManager::tipItem`, whose two actions close it.
class BuyTipPanel : public FairyUIBase {
 public:
  void DoShowAnimation() override;
};
