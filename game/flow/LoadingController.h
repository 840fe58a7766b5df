#pragma once

#include <string>

#include "engine/scene/Component.h"

// Carries out one move between the menus and a mission, behind the loading window, and removes its object afterwards.
// LoadingSceneManager makes it and says where to.
class LoadingController : public Component {
 public:
  inline static Ref<LoadingController> Latest;

  int staminaPaid = 0;    // given back if the mission cannot be loaded
  std::string messageId;  // shown on arriving in the menus

  void OnCreate() override;
  void OnStart() override;

 private:
  Routine EnterMission();
  Routine EnterMenus();
  void GiveUpMission();
  void OnEntitiesLoaded();
  void Close();

  bool showsAgentScreen = false;
};
