#include "game/flow/Game.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/SceneLoader.h"
#include "game/core/GameController.h"
#include "game/core/Layers.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/TouchingLayers.h"
#include "game/data/ConfigManager.h"
#include "game/flow/ClassList.h"
#include "game/ui/FairyUIManager.h"

namespace {

EngineSetup WithLayers(EngineSetup setup) {
  setup.layerNames = kLayerNames;
  return setup;
}

}  // namespace

Game::Game(EngineSetup setup) : Engine(WithLayers(std::move(setup))) {
  Physics().touchingLayers = TouchingLayers();
  RegisterGameClasses(Classes());
}

bool Game::Boot(const std::string& scene, const std::function<void()>& prepare) {
  if (!Scenes().Load("Boot") || !GameController::Instance().hasBooted) return false;
  if (prepare) prepare();
  FairyUIManager::Instance().opensStartScreen = scene.empty();
  if (const MissionEntity* const mission = ConfigManager::Instance().GetMissionEntity(scene)) {
    GameController::Instance().SetCurMissionEntity(mission);
    LoadingSceneManager::Instance().LoadScene();
    return true;
  }
  return scene.empty() || Scenes().Load(scene);
}
