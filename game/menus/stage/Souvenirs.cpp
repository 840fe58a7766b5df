#include "game/menus/stage/Souvenirs.h"

#include "engine/scene/SceneObject.h"
#include "game/progression/campaign/MissionsManager.h"

void Souvenirs::OnEnable() {
  auto place = places.begin();
  for (SceneObject& thing : Object().Children()) {
    const bool isShown = place != places.end() && MissionsManager::Instance().CheckMissionPass(thing.name);
    thing.SetActive(isShown);
    if (isShown) thing.SetLocalPosition(*place++);
  }
}
