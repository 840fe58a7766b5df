#pragma once

#include <memory>

#include "engine/scene/TSingleton.h"
#include "game/core/LoadRequest.h"

// Loads the mission that GameController holds: its scene, in place of the present one, and then its objects. Windows
// don't call it; they go through LoadingSceneManager.
class LevelLoadMgr : public TSingleton<LevelLoadMgr> {
 public:
  // Of game time, between the mission's objects and the end of the load: people take their places meanwhile.
  static constexpr float kSettleSeconds = 0.2f;

  // Fails when the scene is missing, or the template of a campaign mission.
  LoadRequest LoadAsync();

 private:
  static Routine Load(std::shared_ptr<LoadProgress> progress);
};
