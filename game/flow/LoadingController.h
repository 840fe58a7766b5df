#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/core/EntryFee.h"
#include "game/ui/PanelName.h"
#include "game/ui/panels/LoadingPanel.h"

// Carries out one move between the menus and a mission, behind the loading window, and removes its object afterwards.
// LoadingSceneManager makes it and says where to.
class LoadingController : public Component {
 public:
  void OnCreate() override;
  void OnStart() override;

  // The end of a mission that can't be loaded: the fee goes back, and the player to the map, with a message.
  static void TurnBack(EntryFee fee);

 private:
  Routine EnterMission();
  Routine EnterMenus();
  void GiveUpMission();
  void OnEntitiesLoaded();
  void Close();

  // LoadingSceneManager's, as they were when this move began.
  EntryFee feePaid;
  std::string messageId;

  PanelName::Id window = PanelName::LoadingPanel;  // the mode's, when the move began
};
