/*
 * Goes through its children in order when enabled, and gives each one it shows the next free
 * place.
 */
#include "game/menus/stage/Souvenirs.h"

#include "engine/scene/SceneObject.h"
#include "game/progression/campaign/MissionsManager.h"

void Souvenirs::OnEnable() {
  auto place = places.begin();
  for (SceneObject& thing : Object().Children()) {
    // An empty list sets no limit.
    const bool hasRoom = places.empty() || place != places.end();
    thing.SetActive(hasRoom && MissionsManager::Instance().CheckMissionPass(thing.name));
    if (thing.IsActive() && !places.empty()) thing.SetLocalPosition(*place++);
  }
}
