#pragma once

#include "game/mission/MissionEarnings.h"

// The accounts of a mission that has ended: what it pays, and what is written down. The windows call these within one
// frame, so that a game that is killed has stored all of it or nothing.
namespace Settlement {

inline constexpr int kCoinsPerExtraTask = 20;

// What a win pays, item by item.
struct Payout {
  ItemType currency = ItemType::Coin;
  int mission = 0;
  int bonus = 0;
  int extraTasks = 0;
  int photoScore = 0;
  int streak = 0;
  int lead = 0;  // what the lead's income adds

  int Total() const { return mission + bonus + extraTasks + photoScore + streak + lead; }
};

// The bonus is half the reward. `incomePerCent` raises the whole, to the nearest coin and from halfway to the even one.
Payout Reckon(const MissionEarnings& earnings, float incomePerCent);

// Of the mission that is being played:

// Ask before `RecordPass`: a mission that is passed pays less.
MissionEarnings Earnings();
void RecordPass();
void RecordLoss();
void GainExperience();

}  // namespace Settlement
