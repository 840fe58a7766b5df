#include "game/core/LoadingSceneManager.h"

#include "game/core/EngineNotifications.h"

void LoadingSceneManager::LoadUI(PanelName panel, const std::string& /*messageId*/) {
  loadType = LoadType::Ui;
  panelName = panel;
  EngineNotifications::RaiseEnterLoading(loadType);
}
