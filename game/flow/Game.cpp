/*
 * Sets the game up on top of the engine and starts it. The constructor hands over layers, modes
 * and classes; Boot then loads the first scene, checks that the managers came up, and goes on to a
 * mission, a scene or the start screen.
 */
#include "game/flow/Game.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/SceneLoader.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/core/Layers.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/TouchingLayers.h"
#include "game/flow/ClassList.h"
#include "game/flow/ModeList.h"
#include "game/ui/FairyUIManager.h"

namespace {

// The base class takes the names in its constructor, before the body of Game's own runs.
EngineSetup WithLayers(EngineSetup setup) {
  setup.layerNames = kLayerNames;
  return setup;
}

// By "Tower:Tower_01_01"; a campaign mission needs only its id.
bool ChooseMission(std::string_view name) {
  const size_t colon = name.find(':');
  if (colon == name.npos) return GameMode::Of(MissionType::Main).Choose(name);
  const std::optional<MissionType> type = EnumFromName<MissionType>(name.substr(0, colon));
  // An unknown type gives false, and Boot then tries the whole name as a scene.
  return type && GameMode::Of(*type).Choose(name.substr(colon + 1));
}

}  // namespace

Game::Game(EngineSetup setup) : Engine(WithLayers(std::move(setup))) {
  Physics().touchingLayers = TouchingLayers();
  RegisterModes();
  RegisterGameClasses(Classes());
}

bool Game::Boot(const std::string& scene, const std::function<void()>& prepare) {
  if (!Scenes().Load("Boot") || !GameController::Instance().hasBooted) return false;
  if (prepare) prepare();
  FairyUIManager::Instance().opensStartScreen = scene.empty();
  if (ChooseMission(scene)) {
    LoadingSceneManager::Instance().LoadScene();
    return true;
  }
  // An empty name leaves nothing more to load, and counts as success.
  return scene.empty() || Scenes().Load(scene);
}
