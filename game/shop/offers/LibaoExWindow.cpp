/*
 * Presents a fixed shop row and fills its description with the deal's diamonds first and its coins
 * second.
 */
#include "game/shop/offers/LibaoExWindow.h"

#include "game/data/rows/ShopEntity.h"

void LibaoExWindow::Fill() {
  const ShopEntity& row = ShopRow(kRow);
  const Deal deal = Present(row);
  Write("text_desc", Format(TranslateText(row.desc), NumConversion(deal.CountOf(ItemType::Diamond)),
                            NumConversion(deal.CountOf(ItemType::Coin))));
}
