#pragma once

#include "engine/scene/Component.h"
#include "game/core/MissionContent.h"

// Fills its container with the objects of the current mission when it starts. LevelLoadMgr puts one into the scene of
// every mode but the campaign, whose missions it loads by itself. If the objects are missing, the player is taken back
// to the map.
class MissionLoader : public Component {
 public:
  Ref<SceneObject> container;  // its own object, if none is named

  // Clones the template and lets its mode set it up. Logs and says false when it is missing or of no use; its bundle
  // must be loaded.
  static bool Instantiate(const MissionContent& content, SceneObject* parent);

  void OnStart() override;

 private:
  Routine LoadMissionEntities(MissionContent content);

  DESCRIBE(MissionLoader, (Component), container)
};
