/*
 * Stocks two slots from fixed shop rows, each deal with a `mark` that raises the equipment
 * notification.
 */
#include "game/shop/offers/TokenWindow.h"

#include "game/core/notifications/EquipmentCallback.h"
#include "game/data/rows/ShopEntity.h"

void TokenWindow::Fill() {
  for (const auto& [slot, row] : {std::pair{"lab_item", "91"}, {"lab_recom", "90"}}) {
    Deal deal = Deal::Of(ShopRow(row));
    deal.mark = [] { EngineNotifications::RaiseEquipment(); };
    Stock(slot, deal);
  }
}
