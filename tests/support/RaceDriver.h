#pragma once

#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/RacingCarCtrl.h"
#include "tests/support/GameTest.h"

// Loads that row of the table Racing and starts its race, for a player who has seen both guides.
RacingCtrl& StartRace(GameTest& game, const std::string& rowId, const std::string& carId = "101");
// Leaves the car alone with the obstacles, as far as the road has been laid.
void RemoveZombies(RacingCtrl& race);

// Steers around obstacles as a thumb could: it presses or lifts at most eight times a second, looks less than two
// seconds ahead, and keeps a hand's breadth away.
class RaceDriver {
 public:
  static constexpr int kStepsOfADecision = 6;

  int decisions = 0;  // he has taken so many, and looks away at the start of each 24

  // Decides, and lets the time until the next decision pass.
  void Drive(GameTest& game);
  // Likewise, but bursts whenever he can, and for so many eighths of a second in every three looks away, both thumbs
  // lifted.
  void Race(GameTest& game, int eighthsMissed);

 private:
  struct Thing {
    Bounds box;
    bool isRamp = false;
    const RacingObstacleCtrl* moving = nullptr;
  };
  struct Guess {
    Steering steering;
    Vec3 position;
    float speed = 0;
  };

  void LookAhead();
  bool FindsWay(Guess guess, Steering::Dir input, int decision);
  const Thing* TouchedAt(Vec3 position, float yaw, float seconds) const;

  const RacingCarCtrl* car = nullptr;
  Bounds body;
  float clearance = 0;
  std::vector<Thing> things;
  std::set<std::tuple<int, int, int>> deadEnds;
};
