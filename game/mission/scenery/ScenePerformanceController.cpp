/*
 * Destroys a scene's optional objects when `Init` finds the picture quality at Low.
 */
#include "game/mission/scenery/ScenePerformanceController.h"

#include "game/core/GameManager.h"

void ScenePerformanceController::Init() {
  if (GameManager::Instance().PictureQuality() == PictureQualityType::Low) Destroy(extralObjs);
}
