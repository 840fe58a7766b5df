#pragma once

#include "game/progression/ItemType.h"

// What winning a mission brings, before the bonuses of its `Payout`.
struct MissionEarnings {
  int reward = 0;  // what its row pays
  ItemType currency = ItemType::Coin;
  int photoScore = 0;     // for the pictures' quality
  int streakBonus = 0;    // for the longest run of zombies knocked down
  int extraTasksWon = 0;  // of those that are paid
  int experience = 0;
  bool growsWithLead = true;  // whose income may raise it
  int giftsLeft = 0;          // tower defence pays by them, and nothing else
};
