/*
 * Presents the row of its record with that row's `descForWin`, or hides when either is missing.
 */
#include "game/shop/offers/LibaoWindow.h"

#include "game/data/rows/ShopEntity.h"
#include "game/ui/records/LibaoWindowItem.h"

void LibaoWindow::Fill() {
  const auto item = Argument<LibaoWindowItem>();
  if (!item || !item->shopEntity) return HideCurPanel();
  Present(*item->shopEntity);
  Write("text_desc", TranslateText(item->shopEntity->descForWin));
}
