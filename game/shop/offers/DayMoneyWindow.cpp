/*
 * Presents a fixed shop row and takes the number in its description from the deal's coins.
 */
#include "game/shop/offers/DayMoneyWindow.h"

#include "game/data/rows/ShopEntity.h"

void DayMoneyWindow::Fill() {
  const Deal deal = Present(ShopRow(kRow));
  Write("text_desc", Format(TranslateText("signin_cash"), NumConversion(deal.CountOf(ItemType::Coin))));
}
