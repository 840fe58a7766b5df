#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "app/script/Bookmark.h"
#include "engine/base/DateTime.h"

// The command line. Players need none of it.
struct Options {
  static constexpr const char* kUsage = R"(Marchbank and Daughter

  --offscreen WxH  no window; every frame is a sixtieth of a second, so that runs repeat
  --fps N          off-screen, frames of a slower or faster device: 20
  --seed N         of all that is random
  --date DATE      what the device's clock says at the start: 2025-12-24T18:00
  --scene NAME     start in that scene, mission (Main_01_04) or row of a mode (Tower:ROW), not at the start screen
  --fresh          start from empty preferences, and leave the player's alone
  --progress ID    with --fresh: as a player who has come to that mission; --scene with a mission implies it
  --unlock-button  the home screen gets a button that opens every mission; not in a released build
  --data DIR       the folder for preferences
  --script FILE    let a script play: see tests/scripts/README.md
  --record FILE    with --offscreen: what is heard, as a WAV file
)";

  bool offscreen = false;
  int width = 1280;
  int height = 720;
  int framesPerSecond = 60;
  std::optional<std::uint32_t> seed;
  std::optional<DateTime> date;
  std::string scene;
  bool fresh = false;
  bool unlockButton = false;
  std::string progress;
  std::string dataFolder;
  std::string script;
  std::string recording;
  // Given only by a script's `restart`. A fresh folder has then been made and prepared already.
  std::optional<Bookmark> resume;

  // Throws std::invalid_argument, with a reason for the user.
  static Options Parse(std::span<const char* const> arguments);
  // What Parse would read as these options.
  std::vector<std::string> ToArguments() const;
};
