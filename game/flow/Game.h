#pragma once

#include <functional>
#include <string>

#include "engine/Engine.h"

// The engine with the game's classes and layers. Players, tests and tools all start here.
class Game : public Engine {
 public:
  explicit Game(EngineSetup setup);

  // Brings up the managers. With a scene's name, a campaign mission's id or "MODE:ROW" the game then goes there
  // instead of to the start screen. `prepare` runs between the two. Says whether it worked.
  bool Boot(const std::string& scene = {}, const std::function<void()>& prepare = {});
};
