#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"

// The command line. Players need none of it.
struct Options {
  static constexpr const char* kUsage = R"(Marchbank and Daughter

  --offscreen WxH  no window; every frame is a sixtieth of a second, so that runs repeat
  --seed N         of all that is random
  --scene NAME     start in that scene or mission (Main_01_04) instead of at the start screen
  --fresh          start from empty preferences, and leave the player's alone
  --progress ID    with --fresh: as a player who has come to that mission; --scene with a mission implies it
  --data DIR       the folder for preferences
  --script FILE    let a script play: see tests/scripts/README.md
)";

  bool offscreen = false;
  int width = 1280;
  int height = 720;
  std::optional<std::uint32_t> seed;
  std::string scene;
  bool fresh = false;
  std::string progress;
  std::string dataFolder;
  std::string script;
  // Given only by a script's `restart`: the line and the date to go on at. A fresh folder has then been made already.
  int resumeLine = 0;
  std::optional<DateTime> resumeDate;

  // Throws std::invalid_argument, with a reason for the user.
  static Options Parse(std::span<const char* const> arguments);
  // What Parse would read as these options.
  std::vector<std::string> ToArguments() const;
};
