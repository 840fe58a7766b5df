#pragma once

#include <functional>
#include <string_view>

struct PvpShopEntity;

// Sells the rows of the PvpShop table for tokens. Each has a limit, and a price that rises with every purchase; both
// begin anew with each period of a PVP board. The counts are in the preferences.
class PvpShopManager {
 public:
  static constexpr std::string_view PVPSHOPBUY_KEY = "PVPSHOPBUY_KEY";

  PvpShopManager() = delete;

  static int GetBuyCountById(std::string_view id);
  // Counts one more.
  static void SetBuyCountById(std::string_view id);
  static void RefreshAllBuyCount();

  // Of the next purchase.
  static int GetPrice(const PvpShopEntity& row);
  static int GetLeft(const PvpShopEntity& row);
  static bool IsWeapon(const PvpShopEntity& row);
  // A weapon is on sale until it is owned, whatever the count; all else up to its limit.
  static bool IsOnSale(const PvpShopEntity& row);

  // Asks the player, or tells him why not. `success` runs when the goods have been granted.
  static void BuyPvpShopEntity(const PvpShopEntity& row, std::function<void()> success);
};
