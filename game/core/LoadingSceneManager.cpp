#include "game/core/LoadingSceneManager.h"

#include "engine/scene/World.h"
#include "game/core/EngineNotifications.h"
#include "game/flow/LoadingController.h"

namespace {

LoadingController& MakeController() { return Objects().Create("LoadingCtrl").Add<LoadingController>(); }

}  // namespace

void LoadingSceneManager::LoadScene(int staminaPaid) {
  loadType = LoadType::Scene;
  MakeController().staminaPaid = staminaPaid;
  EngineNotifications::RaiseEnterLoading(loadType);
}

void LoadingSceneManager::LoadUI(PanelName panel, const std::string& messageId) {
  loadType = LoadType::Ui;
  panelName = panel;
  MakeController().messageId = messageId;
  EngineNotifications::RaiseEnterLoading(loadType);
}

bool LoadingSceneManager::IsLoading() { return static_cast<bool>(LoadingController::Latest); }
