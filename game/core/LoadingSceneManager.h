#pragma once

#include "engine/scene/TSingleton.h"
#include "game/core/SceneLoadType.h"
#include "game/ui/PanelName.h"

// Knows where the player is going between the menus and a mission, and announces it with `EnterLoading`.
class LoadingSceneManager : public TSingleton<LoadingSceneManager> {
 public:
  using LoadType = SceneLoadType;

  LoadType loadType = LoadType::Ui;
  PanelName panelName = PanelName::StartPanel;  // the window that opens on arriving in the menus

  void LoadUI(PanelName panel);
};
