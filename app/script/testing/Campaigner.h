#pragma once

#include <array>
#include <string>
#include <string_view>

class ScriptedPlayer;
class WeaponData;
struct MissionEntity;

// Plays the whole campaign by taps, from wherever the game stands to its last film. He is a plain player: he takes the
// easiest mission that is open, buys the parts that the game recommends and a rifle when his own can go no farther,
// takes the rewards that come his way and watches no video for them. When his coins run out he plays a money mission,
// and when his stamina does he puts the game away for a while.
class Campaigner {
 public:
  // What the tables are tuned to: he never plays more money missions in a row, and never waits in the first chapter.
  static constexpr int kMostRepeats = 3;

  Campaigner(ScriptedPlayer& player, std::string solutions) : player(player), solutions(std::move(solutions)) {}

  // Logs a line for each chapter. Throws the reason when he is stuck, or the tables are harder on him than they may be.
  void PlayThrough();

 private:
  struct Tally {
    double secondsPlayed = 0;
    double secondsWaited = 0;
    int won = 0;
    int lost = 0;
    int forMoney = 0;
    int mostInARow = 0;
  };

  // Null when all is passed.
  static const MissionEntity* Goal();
  static const WeaponData* RifleToBuy(const MissionEntity& goal);

  // Each does one thing on its screen, and says whether it could.
  bool PlayMission();
  bool AnswerPopup();
  bool UseMap(const MissionEntity& goal);
  bool UseBosses(const MissionEntity& goal);
  bool UseGunList(const MissionEntity& goal);
  bool UseParts();

  bool Tap(std::string_view name);
  // Says whether he had to.
  bool RestFor(const MissionEntity& mission);
  void PutAway(float seconds);
  void Report() const;

  ScriptedPlayer& player;
  const std::string solutions;
  std::array<Tally, 4> tallies;
  Tally* tally = tallies.data();  // of the goal's chapter
  bool needsCoins = false;
  int moneyMissionsInARow = 0;
  int lossesInARow = 0;
  int tapsSinceMission = 0;
  double missionEnded = 0;
};
