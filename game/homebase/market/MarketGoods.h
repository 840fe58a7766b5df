#pragma once

struct BlackMarketShopEntity;

namespace ui {
class Panel;
}

// Fills `label_goods`, `text_name` and `label_price` of a card or a question with one row of the black market.
void ShowMarketGoods(ui::Panel& panel, const BlackMarketShopEntity& row);
