#pragma once

#include <string>

#include "engine/scene/TSingleton.h"
#include "game/core/EntryFee.h"
#include "game/core/SceneLoadType.h"
#include "game/ui/PanelName.h"

// Every move between the menus and a mission starts here. Each call announces itself with `EnterLoading` and leaves
// the work to a LoadingController of its own, which raises `MissionEntitiesLoaded` on arrival. Nothing refuses a second
// move while one is under way: a window takes care that its button acts once.
class LoadingSceneManager : public TSingleton<LoadingSceneManager> {
 public:
  using LoadType = SceneLoadType;

  // What the player is told when his mission is not there.
  static constexpr const char* kFailureText = "mission_load_failed";

  inline static Ref<Component> Controller;  // that of the latest move, while it lasts

  LoadType loadType = LoadType::Ui;
  PanelName::Id panelName;  // the window that opens on arriving in the menus
  EntryFee feePaid;         // given back if the mission cannot be loaded
  std::string messageId;    // shown on arriving in the menus

  // Starts or restarts the mission that GameController holds. If it cannot be loaded, the player lands on the map with
  // a message, and gets back what he has paid for it.
  void LoadScene(EntryFee fee);
  void LoadScene(int stamina = 0) { LoadScene({ItemType::Power, stamina}); }
  // Returns to the menus, and opens that window there. The text, if any, is shown over it.
  void LoadUI(PanelName::Id panel, const std::string& message = {});

  // From either call until the loading window has closed.
  static bool IsLoading();

 private:
  void StartMove();
};
