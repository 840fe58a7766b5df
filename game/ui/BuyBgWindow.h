#pragma once

#include "game/ui/FairyUIBase.h"

// Keeps all touches off while the game waits for a reply. Whoever waits hides it; if no reply comes, it hides itself.
class BuyBgWindow : public FairyUIBase {
 public:
  void DoShowAnimation() override;
};
