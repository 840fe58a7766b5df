#pragma once

#include <functional>
#include <optional>
#include <string>

#include "game/core/DebugUtil.h"
#include "game/flow/Game.h"
#include "tests/support/Stepping.h"

// The booted game, with empty preferences and no window. No frame has run yet, and the start screen stays closed.
class GameTest : public Stepping {
 public:
  // Runs before the boot, and may set preferences, the device's clock and files: `Prefs()`, `DeviceClock()`, `Files()`.
  using Preparation = std::function<void()>;

  explicit GameTest(const Preparation& prepare = {});

  std::optional<DebugUtil::KeptOn> logDebug{std::in_place};
  std::optional<Game> game;

  // Replaces the scene, and lets its objects start.
  void Load(const std::string& scene);
  // Starts a campaign mission as the map would, and returns when the loading screen has closed.
  void LoadMission(const std::string& missionId);
  // The same, and on past the briefing, with the weapon that it lends: the HUD is up and the mission's clock runs.
  void PlayMission(const std::string& missionId);
  // Returns when the running mission's opening cut-scene is over; at once if it has none.
  void SitThroughOpening();
  // Kills the game at the end of this frame, and boots it anew: preferences that were not flushed are lost. The
  // device's clock goes on. References to managers end here.
  void Restart(const Preparation& prepare = {});

 private:
  void Boot(const Preparation& prepare);
  Engine& Stepped() override { return *game; }
};
