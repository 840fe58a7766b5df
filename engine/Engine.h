#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/Event.h"
#include "engine/scene/World.h"

struct EngineSetup {
  std::string contentFolder;      // of the packed files; empty: none
  std::string preferencesFolder;  // empty: they are kept in memory only
  std::uint32_t seed = 1;
  bool repeatable = true;  // the date and the language are fixed ones, not the device's
  LayerNames layerNames{};
};

enum class Picture { Draw, Skip };

// Owns the services and runs their frames. It needs no window, screen or sound card, and never looks at a clock: time
// is what the caller says. A process may run one after another.
class Engine {
 public:
  explicit Engine(const EngineSetup& setup);
  ~Engine();

  // In a frame that was drawn, when all that the picture tells of has been stored: the moment to show it.
  Event<> PictureReady;

  // `seconds` is the real time since the last one.
  void Frame(double seconds, Picture picture = Picture::Skip);
  // When the application goes to the background, and when it comes back.
  void SetPaused(bool paused);

 private:
  struct Services;

  std::unique_ptr<Services> services;
};
