#pragma once

#include <functional>
#include <string>

#include "game/progression/ItemType.h"

// The one way in which a weapon is bought: pay, unlock, log, and present it. Short of coins or diamonds, the player is
// offered more. A weapon that he owns is not sold again, so a double tap pays once.
//
// The callbacks may be empty. They can outlive the window that gave them: let them hold it by a `Ref`.
struct WeaponPurchase {
  std::string id;
  ItemType currency = ItemType::Coin;
  int price = 0;
  bool asksFirst = false;
  bool equips = false;
  std::function<void()> confirmed = {};  // after a yes to the question, before the payment
  std::function<void()> bought = {};     // once the weapon is his, before its popup
  std::function<void()> closed = {};     // when that popup has closed

  void Start() const;

  // The weapon of that chapter to offer unasked, at the price that it pays back; empty if that is beyond his purse.
  static std::string WithinReach(int chapter);
  // What is asked for the weapon of the day.
  static int DailyPrice(int fullPrice);
};
