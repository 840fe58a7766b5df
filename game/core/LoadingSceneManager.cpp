#include "game/core/LoadingSceneManager.h"

#include "game/core/EngineNotifications.h"

void LoadingSceneManager::LoadUI(PanelName panel) {
  loadType = LoadType::Ui;
  panelName = panel;
  EngineNotifications::RaiseEnterLoading(loadType);
}
