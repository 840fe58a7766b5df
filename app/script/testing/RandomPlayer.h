#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "engine/base/Vector.h"
#include "engine/ui/stage/Probe.h"

class ScriptedPlayer;

// Taps, double-taps and drags whatever a finger reaches, rather what he has seldom touched, and turns to other
// applications in between. Now and then he plays a campaign mission properly, to see its victory too. Each deed is a
// line of the log.
class RandomPlayer {
 public:
  RandomPlayer(ScriptedPlayer& player, std::string solutions);

  // Throws the reason when he finds nothing to touch, can't leave a window, or owns less than nothing.
  void Roam(float seconds);

 private:
  using Control = ui::TouchSpot;

  std::vector<Control> AwaitControls();
  const Control& Pick(const std::vector<Control>& controls);
  void Touch(const std::vector<Control>& controls);
  void Check();

  bool OneIn(int cases) { return whims.Range(0, cases) == 0; }
  Vec2 Anywhere();

  ScriptedPlayer& player;
  const std::string solutions;
  RandomGenerator whims;
  std::map<std::string, int> touches;  // by path
  std::string windows;
  int deedsInTheseWindows = 0;
};
