#pragma once

#include <functional>

#include "game/mission/MissionEarnings.h"

// What a win pays, item by item.
struct Payout {
  ItemType currency = ItemType::Coin;
  int mission = 0;
  int bonus = 0;  // half of it
  int extraTasks = 0;
  int photoScore = 0;
  int streak = 0;
  float incomePerCent = 0;            // by which the lead raises the whole
  int candy = 0;                      // beside the currency
  std::function<void()> showBoxes{};  // the popup of those that came with it; empty without

  static Payout Of(const MissionEarnings& earnings, float incomePerCent = 0);

  // To the nearest coin, and from halfway to the even one.
  int Total() const;
  int OfLead() const { return Total() - Sum(); }

 private:
  int Sum() const { return mission + bonus + extraTasks + photoScore + streak; }
};
