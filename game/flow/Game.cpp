#include "game/flow/Game.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/SceneLoader.h"
#include "game/core/CoreClasses.h"
#include "game/core/GameController.h"
#include "game/core/Layers.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/TouchingLayers.h"
#include "game/data/ConfigManager.h"
#include "game/data/DataClasses.h"
#include "game/hud/HudClasses.h"
#include "game/menus/MenusClasses.h"
#include "game/mission/LevelClasses.h"
#include "game/mission/MissionClasses.h"
#include "game/npc/NpcClasses.h"
#include "game/npc/props/PropClasses.h"
#include "game/player/PlayerClasses.h"
#include "game/player/cameras/ViewClasses.h"
#include "game/player/weapons/ArmsClasses.h"
#include "game/progression/ProgressionClasses.h"
#include "game/results/ResultClasses.h"
#include "game/sdk/SdkClasses.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/UiClasses.h"
#include "trials/TrialClasses.h"

namespace {

EngineSetup WithLayers(EngineSetup setup) {
  setup.layerNames = kLayerNames;
  return setup;
}

}  // namespace

Game::Game(EngineSetup setup) : Engine(WithLayers(std::move(setup))) {
  Physics().touchingLayers = TouchingLayers();
  RegisterArmsClasses(Classes());
  RegisterCoreClasses(Classes());
  RegisterDataClasses(Classes());
  RegisterHudClasses(Classes());
  RegisterLevelClasses(Classes());
  RegisterMenusClasses(Classes());
  RegisterMissionClasses(Classes());
  RegisterNpcClasses(Classes());
  RegisterPlayerClasses(Classes());
  RegisterProgressionClasses(Classes());
  RegisterPropClasses(Classes());
  RegisterResultClasses(Classes());
  RegisterSdkClasses(Classes());
  RegisterTrialClasses(Classes());
  RegisterUiClasses(Classes());
  RegisterViewClasses(Classes());
}

bool Game::Boot(const std::string& scene, const std::function<void()>& prepare) {
  if (!Scenes().Load("Boot") || !GameController::Instance().HasBooted()) return false;
  if (prepare) prepare();
  FairyUIManager::Instance().opensStartScreen = scene.empty();
  if (const MissionEntity* const mission = ConfigManager::Instance().GetMissionEntity(scene)) {
    GameController::Instance().SetCurMissionEntity(mission);
    LoadingSceneManager::Instance().LoadScene();
    return true;
  }
  return scene.empty() || Scenes().Load(scene);
}
