#pragma once

#include <functional>
#include <string>

#include "game/progression/ItemManager.h"
#include "game/progression/ShopTypes.h"

struct NewShopEntity;

namespace ui {
class Panel;
}

// Goods and the way to pay for them. Price, goods and mark are stored in one frame; only the popup waits for the
// player.
struct Deal {
  using Callback = std::function<void()>;

  std::string goods;    // reward codes
  std::string picture;  // if empty, that of the first of the goods
  ShopPriceType priceType = ShopPriceType::Free;
  int price = 0;
  bool isBought = false;  // or owned otherwise, and so not for sale
  Popup popup = Popup::Yes;
  std::function<void(Callback paid)> charge = [](const Callback& paid) { paid(); };
  // What else a purchase records. A video may outlast the window, so this must not need one.
  Callback mark;

  static Deal Of(const ShopEntity& row);
  static Deal Of(const NewShopEntity& row);
  static Deal ForVideo(std::string goods, int adPosition);
  static Deal ForDiamonds(std::string goods, int price, CostType reason, Callback refused = {});

  bool IsAffordable() const;
  void ShowPrice(ui::Panel& button) const;
  // Charges, grants what is new, marks, and then calls `done`. Nothing of it happens unless the price is paid.
  void Buy(Callback done = {}) const;

  std::string Picture() const;
  // How much of a kind the goods hold.
  int CountOf(ItemType type) const;
  // Empty if there is no weapon among the goods.
  std::string WeaponId() const;
  // The goods without what the player has: a deal pays nothing back for that.
  std::string NewGoods() const { return ItemManager::Instance().WithoutOwned(goods); }
};
