#pragma once

#include <string>

#include "game/Game.h"
#include "tests/support/Stepping.h"

// The booted game, with empty preferences and no window.
class GameTest : public Stepping {
 public:
  GameTest();

  Game game;

  // Replaces the scene, and lets its objects start.
  void Load(const std::string& scene);

 private:
  Engine& Stepped() override { return game; }
};
