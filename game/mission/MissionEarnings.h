#pragma once

// What winning a mission brings, before the result window adds its bonuses.
struct MissionEarnings {
  int coins = 0;
  int photoScore = 0;     // coins for the pictures' quality
  int extraTasksWon = 0;  // of those that are paid
  int experience = 0;
};
