#pragma once

#include <string>

#include "game/core/MissionType.h"

class SceneObject;
struct MissionEntity;

// What a mission is made of, whatever its mode: a scene, and the template that fills it. It is read once when a load
// begins, so that choosing another mission meanwhile changes nothing.
struct MissionContent {
  MissionType type = MissionType::Main;
  std::string scene;
  std::string prefab;
  const char* missingMessage = "";
  const MissionEntity* mission = nullptr;  // of a main, special or photo mission

  // Of the mission that GameController holds. The names are empty when its mode has no row.
  static MissionContent Current();

  bool IsCampaign() const { return type == MissionType::Main || type == MissionType::Special; }
  // Clones the template and hands its controller the row. Logs and says false when the template is missing; its bundle
  // must be loaded.
  bool Instantiate(SceneObject* parent) const;
};
