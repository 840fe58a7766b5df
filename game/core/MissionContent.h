#pragma once

#include <functional>
#include <string>

class SceneObject;

// What a mission is made of, whatever its mode: a scene, and the template that fills it. A load asks the mode for it
// once, at its beginning, so that choosing another mission meanwhile changes nothing.
struct MissionContent {
  // Both are empty while the mode has no row.
  std::string scene;
  std::string prefab;
  const char* missingMessage = "";  // logged when the template can't be had
  // The loading window waits for the template, and the load fails without it. Else it comes once the scene runs.
  bool loadsWithScene = false;
  bool isResource = false;  // `prefab` is a path in the resources, not the name of a level
  // Hands the fresh clone's controller its row, before it starts. False when the template has no such controller.
  std::function<bool(SceneObject& root)> setUp = nullptr;
};
