/*
 * Builds the engine with the game's layer names, then adds its touching layers and classes.
 */
#include "game/Game.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/SceneLoader.h"
#include "game/core/AnimListener.h"
#include "game/core/Layers.h"
#include "game/core/TouchingLayers.h"
#include "game/data/DataClasses.h"

namespace {

// The base class is constructed before the constructor's body runs, so the names must already be
// in its argument.
EngineSetup WithLayers(EngineSetup setup) {
  setup.layerNames = kLayerNames;
  return setup;
}

}  // namespace

Game::Game(EngineSetup setup) : Engine(WithLayers(std::move(setup))) {
  Physics().touchingLayers = TouchingLayers();
  RegisterDataClasses(Classes());
  Classes().Add<AnimListener>();
}

// A failed "Boot" skips the requested scene; an empty name asks for no second one.
bool Game::Boot(const std::string& scene) { return Scenes().Load("Boot") && (scene.empty() || Scenes().Load(scene)); }
