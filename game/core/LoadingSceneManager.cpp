/*
 * Notes down where a move leads, then creates a new controller for it and announces the move.
 */
#include "game/core/LoadingSceneManager.h"

#include "engine/scene/ClassRegistry.h"
#include "engine/scene/World.h"
#include "game/core/GameMode.h"
#include "game/core/notifications/EnterLoading.h"

void LoadingSceneManager::LoadScene(EntryFee fee) {
  loadType = LoadType::Scene;
  feePaid = fee;
  // A text left by an earlier LoadUI would otherwise stay for this move.
  messageId.clear();
  StartMove();
}

void LoadingSceneManager::LoadUI(PanelName::Id panel, const std::string& message) {
  loadType = LoadType::Ui;
  panelName = panel;
  // No mission is ahead, so no fee of an earlier one may remain to be given back.
  feePaid = {};
  messageId = message;
  CurrentMode().Leave();
  StartMove();
}

bool LoadingSceneManager::IsLoading() { return static_cast<bool>(Controller); }

// The controller knows every floor, so this one knows it only by name.
void LoadingSceneManager::StartMove() {
  Controller = &Classes().Find("LoadingController")->addTo(Objects().Create("LoadingCtrl"));
  EngineNotifications::RaiseEnterLoading(loadType);
}
