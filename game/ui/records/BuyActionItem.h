#pragma once

#include <functional>
#include <string>

struct ShopEntity;

// Two packs of a currency that the player is short of; the window manager keeps it.
struct BuyActionItem {
  std::string info;
  std::function<void()> yesAction;       // buys the smaller pack
  int Count1 = 0;                        // its amount
  int Count2 = 0;                        // that of the larger one
  std::function<void()> yesAction_more;  // buys the larger pack
  const ShopEntity* minEntity = nullptr;
  const ShopEntity* maxEntity = nullptr;
};
