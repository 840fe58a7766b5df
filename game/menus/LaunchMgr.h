#pragma once

#include <memory>

#include "engine/scene/TSingleton.h"
#include "game/core/LoadRequest.h"

// Loads what the first screen needs, once a run: the preload bundles that are on the device, then the stage behind the
// menus.
class LaunchMgr : public TSingleton<LaunchMgr> {
 public:
  // The menus' music starts when it is done, which after the first time is at once.
  LoadRequest LaunchAsync();

 private:
  Routine Launch(std::shared_ptr<LoadProgress> progress);
  static Routine Preload(std::shared_ptr<LoadProgress> progress);

  bool launched = false;
};
