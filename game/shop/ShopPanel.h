#pragma once

#include <string_view>

#include "game/shop/Deal.h"
#include "game/ui/FairyUIBase.h"

// The shop: five pages of the NewShop table. It takes the place of a screen of the menus, and leads back to it.
class ShopPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { Fill(); }

 private:
  void TurnTo(int page);
  // Back to the screen from which it was entered.
  void CtrlCloseAction();

  void Fill();
  void FillRecommendation();
  void FillPacks(std::string_view page, ShopType currency);
  void FillGifts();
  void FillProps();
  // A card of any page: picture, name, description and price. The whole of it is the button.
  void Sell(ui::Panel& card, const NewShopEntity& row, const Deal& deal);
};
