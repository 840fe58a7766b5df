#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/ui/PanelName.h"

// Carries out one move between the menus and a mission, behind the loading window, and removes its object afterwards.
// LoadingSceneManager makes it and says where to.
class LoadingController : public Component {
 public:
  void OnCreate() override;
  void OnStart() override;

 private:
  Routine EnterMission();
  Routine EnterMenus();
  void GiveUpMission();
  void OnEntitiesLoaded();
  void Close();

  // LoadingSceneManager's, as they were when this move began.
  int staminaPaid = 0;
  std::string messageId;

  PanelName window = PanelName::LoadingPanel;  // the mode's, when the move began
};
