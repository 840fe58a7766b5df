/*
 * Presents a fixed shop row and takes the number in its description from the deal's diamonds.
 */
#include "game/shop/offers/DayDiamondWindow.h"

#include "game/data/rows/ShopEntity.h"

void DayDiamondWindow::Fill() {
  const Deal deal = Present(ShopRow(kRow));
  Write("text_desc", Format(TranslateText("signin_diamonds"), NumConversion(deal.CountOf(ItemType::Diamond))));
}
