#pragma once

#include <map>
#include <span>

#include "engine/base/Random.h"
#include "engine/storage/Preferences.h"
#include "game/core/MissionType.h"
#include "tests/support/GameTest.h"

// The player of tests/stress: well into the campaign and well off, he goes to a place and taps what he finds there.
class Visitor : public GameTest {
 public:
  // A screen of the menus, and how it is opened from the home screen.
  struct Haunt {
    const char* name;
    void (*open)();
  };

  // Whether tools/stress runs the test. It gives the seed, which is otherwise 1.
  static bool IsLongRun();
  // The screens on which something is paid, claimed or counted by the day.
  static std::span<const Haunt> Haunts();
  // All that he owns and can spend, but for stamina and tickets, which come by themselves. By "Coin",
  // "WeaponDatas/...".
  static std::map<std::string, int> Holdings();
  // The JSON of each saved record as its owner has it now, by its name.
  static std::map<std::string, std::string> Records();

  Visitor();

  RandomGenerator whims;
  // Runs after each frame of `Wait` and `TapAnything`.
  std::function<void()> afterFrame;

  bool OneIn(int cases) { return whims.Range(0, cases) == 0; }
  template <class List>
  const auto& AnyOf(const List& list) {
    return list[whims.Index(std::size(list))];
  }
  // Names what he tries next: in a long run's output, where it is the last line after a crash.
  std::string Announce(std::string trial) const;

  // Restarts the game on exactly these preferences.
  void RestartOn(const PreferenceValues& stored, const Preparation& prepare = {});
  // Says whether he got there.
  bool GoHome();
  void Visit(const Haunt& haunt);
  // Loads that row of the mode, and gets past whatever comes before play. Says whether play began.
  bool Enter(MissionType mode, const std::string& rowId);

  void Wait(double seconds);
  // Rather what he has seldom tapped, and what doesn't lead away. Gives its path, which is empty if nothing is in
  // reach.
  std::string TapAnything();

 private:
  std::map<std::string, int> taps;  // by path
};
