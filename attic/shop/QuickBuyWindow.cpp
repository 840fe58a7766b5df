/*
 * Stocks one slot for a video and up to two packs taken from buyActionItem. The opener sets that
 * record before the window fills, and OnClosed clears it.
 */
#include "attic/shop/QuickBuyWindow.h"

#include "engine/ui/Ui.h"
#include "game/data/rows/ShopEntity.h"
#include "game/progression/RewardCode.h"
#include "game/ui/records/BuyActionItem.h"

void QuickBuyWindow::Offer(ItemType currency, int forAVideo, int adPosition) {
  const auto codeOf = [currency](int count) { return RewardCode::Write(RewardCode::OfItem(currency, count)); };
  Stock("lab_ads", Deal::ForVideo(codeOf(forAVideo), adPosition), "btn_ad");

  const auto offerPack = [&](std::string_view slot, const ShopEntity* row, int count, const Deal::Callback& buy) {
    // A pack needs both its row and its action; with one missing the slot is hidden.
    GetChild(slot).SetVisible(row && buy);
    if (!row || !buy) return;
    Deal deal = Deal::Of(*row);
    // The opener's count replaces the goods of the shop row.
    deal.goods = codeOf(count);
    deal.charge = [buy](const Deal::Callback&) { buy(); };  // the opener's action also grants
    Stock(slot, deal);
  };
  const std::shared_ptr<BuyActionItem> pending = FairyUIManager::Instance().buyActionItem;
  // Without a pending record an empty one stands in, and the tests in offerPack then decide.
  const BuyActionItem packs = pending ? *pending : BuyActionItem();
  offerPack("lab_item", packs.minEntity, packs.Count1, packs.yesAction);
  offerPack("lab_recom", packs.maxEntity, packs.Count2, packs.yesAction_more);
}

void QuickBuyWindow::OnClosed(Outcome) { FairyUIManager::Instance().buyActionItem = nullptr; }
