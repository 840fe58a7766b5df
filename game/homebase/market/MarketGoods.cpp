/*
 * Turns one row of the black market into a tile, a name and a price, for both the market's cards
 * and the purchase question.
 */
#include "game/homebase/market/MarketGoods.h"

#include "engine/ui/Ui.h"
#include "game/data/rows/BlackMarketShopEntity.h"
#include "game/progression/ItemManager.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/pieces/RewardTile.h"

void ShowMarketGoods(ui::Panel& panel, const BlackMarketShopEntity& row) {
  // The reward code supplies the count and the quality, while the icon and title come from the row
  // itself.
  const GetRewardItem goods = ItemManager::AnalysisCode(row.rewardCode);
  ui::Label& tile = panel.Child<ui::Label>("label_goods");
  tile.GetController("quality").SetPage(RewardTile::QualityOf(goods));
  tile.Child<ui::Loader>("gloader_icon").SetUrl(row.url);
  tile.SetTitle("×" + FairyUIBase::NumConversion(goods.getCount));
  panel.Child<ui::Text>("text_name").SetTextId(row.title);
  // The price is stored as text and has to be parsed, as BMBuyWindow does before charging it.
  PriceButton::Show(panel.Child("label_price"), HomeItemType::BlackCoin, ParseInt(row.getPrice));
}
