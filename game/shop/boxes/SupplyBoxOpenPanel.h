#pragma once

#include "game/shop/boxes/GetrewardItem.h"
#include "game/shop/boxes/SupplyBoxPriManager.h"
#include "game/ui/FairyUIBase.h"

// A loot box bursts open, and what it held, which is granted already, lands piece by piece. A tap skips to the end, and
// there it closes the window.
class SupplyBoxOpenPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  static void Present(ui::Panel& card, const ItemSnatch& entry);
  void Burst();
  Routine Deal();
  void Land(int index);
  void Skip();
  void OfferClosing();

  GetrewardItem opened;
  Ref<SupplyBoxPriManager> lights;
};
