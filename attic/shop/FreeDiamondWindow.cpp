/*
 * Takes goods, picture and texts from shop row "16", but builds the deal as one for a video.
 */
#include "attic/shop/FreeDiamondWindow.h"

#include "game/data/rows/ShopEntity.h"
#include "game/sdk/QZSDKManager.h"

void FreeDiamondWindow::Fill() {
  const ShopEntity& row = ShopRow("16");
  Deal deal = Deal::ForVideo(row.code, AdPosition::kDiamonds);
  deal.picture = row.icon;
  Write("text_title", TranslateText(row.name));
  Write("text_desc", TranslateText(row.desc));
  Present(deal);
}
