/*
 * Turns table rows, videos and diamond prices into one kind of `Deal`, so that windows can show
 * and sell them all alike. The factories differ mainly in the `charge` they install, which takes
 * the payment and calls back once it is made. `Buy` runs that charge and, in the callback, grants
 * the goods, records the purchase and tells the caller. What the player already owns is worked out
 * from the reward codes.
 */
#include "game/shop/Deal.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/data/rows/NewShopEntity.h"
#include "game/data/rows/ShopEntity.h"
#include "game/progression/RewardCode.h"
#include "game/progression/ShopManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/pieces/RewardTile.h"

namespace {

// Counts only rewards that can be owned once; currency and other things that pile up don't matter
// here.
auto CountThings(std::string_view goods) {
  return std::ranges::count_if(ItemManager::GetCodeRewardList(goods), &RewardCode::IsOwnedOnce);
}

template <class Row>
Deal DealOfRow(const Row& row, std::string picture) {
  Deal deal{.goods = row.code, .picture = std::move(picture), .price = ToInt(row.price)};
  // On a free day the type stays at its default, `Free`, though `price` still holds the row's
  // number. A type name that isn't known is sold for coins.
  if (!ShopManager::Instance().IsFreeToday(row.id)) {
    deal.priceType = EnumFromName<ShopPriceType>(row.priceType).value_or(ShopPriceType::Coin);
  }
  // Bought means that there are one-time things among the goods and none of them is new. Goods
  // without such things have a first count of 0 and stay on sale.
  deal.isBought = CountThings(deal.goods) > 0 && CountThings(deal.NewGoods()) == 0;
  // The row is captured by reference, so it must outlive the deal and every copy of it.
  deal.charge = [&row](Deal::Callback paid) { QZSDKManager::Instance().BuyShopEntity(row, std::move(paid)); };
  return deal;
}

}  // namespace

Deal Deal::Of(const ShopEntity& row) {
  const ShopManager& shop = ShopManager::Instance();
  Deal deal = DealOfRow(row, row.icon);
  // Rows of this table can also be used up by a purchase today or by a purchase made once,
  // whatever the goods are.
  deal.isBought = deal.isBought || shop.GetDayBuyShopId(row.id) || shop.GetOnceBuyShopId(row.id);
  return deal;
}

Deal Deal::Of(const NewShopEntity& row) { return DealOfRow(row, ShopManager::GetShopIconByShopId(row.id)); }

Deal Deal::ForVideo(std::string goods, int adPosition) {
  Deal deal{.goods = std::move(goods), .priceType = ShopPriceType::Ads};
  deal.charge = [adPosition](Callback paid) { QZSDKManager::Instance().ShowAdAndVideo(adPosition, std::move(paid)); };
  return deal;
}

Deal Deal::ForDiamonds(std::string goods, int price, CostType reason, Callback refused) {
  Deal deal{.goods = std::move(goods), .priceType = ShopPriceType::Diamond, .price = price};
  // `paid` and `refused` both go to `Cost`, so a refusal reaches the caller without passing
  // through `Buy`.
  deal.charge = [price, reason, refused = std::move(refused)](const Callback& paid) {
    ItemManager::Instance().Cost(ItemType::Diamond, price, paid, refused, reason);
  };
  return deal;
}

bool Deal::IsAffordable() const {
  const bool isInDiamonds = priceType == ShopPriceType::Diamond;
  const bool isFree = priceType == ShopPriceType::Ads || priceType == ShopPriceType::Free;
  return isFree || ItemManager::Instance().CanAfford(isInDiamonds ? ItemType::Diamond : ItemType::Coin, price);
}

void Deal::ShowPrice(ui::Panel& button) const {
  button.SetGreyed(isBought);
  if (isBought) return PriceButton::ShowWords(button, FairyUIBase::TranslateText("giftwindow_bought"));
  switch (priceType) {
    case ShopPriceType::Ads: return PriceButton::ShowVideo(button);
    case ShopPriceType::Free: return PriceButton::ShowFree(button);
    case ShopPriceType::Coin: return PriceButton::Show(button, ItemType::Coin, price);
    case ShopPriceType::Diamond: return PriceButton::Show(button, ItemType::Diamond, price);
  }
}

void Deal::Buy(Callback done) const {
  if (isBought) return;
  // The callback keeps its own copy of the deal, since payment may finish after the caller's deal
  // is gone. `NewGoods` is asked for only then, so anything gained in the meantime is left out.
  charge([deal = *this, done = std::move(done)] {
    ItemManager::Instance().AddAllReward(deal.NewGoods(), deal.popup);
    // The mark comes before `done`, so that a window which refills itself in `done` already sees
    // the purchase recorded.
    if (deal.mark) deal.mark();
    if (done) done();
  });
}

std::string Deal::Picture() const {
  if (!picture.empty() || goods.empty()) return picture;
  return RewardTile::PictureOf(ItemManager::GetCodeRewardList(goods).at(0));
}

int Deal::CountOf(ItemType type) const {
  int count = 0;
  for (const GetRewardItem& reward : ItemManager::GetCodeRewardList(goods)) {
    if (reward.getRewardType == GetRewardType::Item && reward.id == NameOf(type)) count += reward.getCount;
  }
  return count;
}

std::string Deal::WeaponId() const {
  for (const GetRewardItem& reward : ItemManager::GetCodeRewardList(goods)) {
    if (reward.getRewardType == GetRewardType::Weapon) return reward.id;
  }
  return {};
}
