#pragma once

// The accounts of a mission that has ended: what it pays, and what is written down. The windows call these within one
// frame, so that a game that is killed has stored all of it or nothing.
namespace Settlement {

inline constexpr int kCoinsPerExtraTask = 20;

// The coins of a win, item by item.
struct Payout {
  int mission = 0;
  int bonus = 0;
  int extraTasks = 0;
  int photoScore = 0;
  int lead = 0;  // what the lead's income adds

  int Total() const { return mission + bonus + extraTasks + photoScore + lead; }
};

// The bonus is half the reward. `incomePerCent` raises the whole, to the nearest coin and from halfway to the even one.
Payout Reckon(int missionReward, int extraTasksWon, float incomePerCent, int photoScore = 0);

// Of the mission that is being played:

// What its row pays. Ask before `RecordPass`: a mission that is passed pays less.
int MissionReward();
// Of the two that the windows show.
int ExtraTasksWon();
// Likewise before `RecordPass`.
int PhotoScoreReward();
void RecordPass();
void RecordLoss();
void GainExperience();

}  // namespace Settlement
