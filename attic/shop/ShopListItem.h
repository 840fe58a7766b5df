#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/Component.h"

struct ShopEntity;

namespace ui {
class Panel;
}

// The Shop table holds these by name, in the columns `category` and `dayDiscountType`.
NAMED_ENUM(ShopCategory, DayDiscount, Gift, Diamond, Coin, SpecialDiscount, OutPanel);
NAMED_ENUM(DayDiscountType, Ads, FreeItem = 2, Item, Weapon, Token);

// Shows and sells a row of the Shop table on a card, ui://Shop/ShopListItem. No window has a list of them.
class ShopListItem : public Component {
 public:
  static ShopListItem& Of(ui::Panel& card);

  void Init(const ShopEntity& newRow);
  void RefreshMyInfo();

 private:
  void Buy();

  Ref<ui::Panel> card;
  const ShopEntity* row = nullptr;
};
