#include "game/Game.h"

#include "engine/scene/SceneLoader.h"
#include "game/core/Layers.h"

namespace {

EngineSetup WithLayers(EngineSetup setup) {
  setup.layerNames = kLayerNames;
  return setup;
}

}  // namespace

Game::Game(EngineSetup setup) : Engine(WithLayers(std::move(setup))) {}

bool Game::Boot(const std::string& scene) { return Scenes().Load("Boot") && (scene.empty() || Scenes().Load(scene)); }
