/*
 * Runs the load as a routine and hands the caller a progress object at once, which tells of the
 * end or of a failure. The scene comes before the mission's objects, because these are created in
 * it.
 */
#include "game/flow/LevelLoadMgr.h"

#include "engine/scene/SceneLoader.h"
#include "engine/scene/World.h"
#include "game/core/GameMode.h"
#include "game/data/BundlesManager.h"
#include "game/flow/MissionLoader.h"

LoadRequest LevelLoadMgr::LoadAsync() {
  const auto progress = std::make_shared<LoadProgress>();
  progress->Progress = LoadProgress::kUnderWay;
  StartRoutine(RunLoad(Load(progress), progress, "LevelLoadMgr"));
  return progress;
}

Routine LevelLoadMgr::Load(std::shared_ptr<LoadProgress> progress) {
  const MissionContent content = CurrentMode().Content();
  BundlesManager& bundles = BundlesManager::Instance();

  co_await bundles.LoadBundleOfScene(content.scene);
  const auto scene = Scenes().LoadAsync(content.scene);
  co_await Wait::For(scene);
  if (!scene->Succeeded()) co_return progress->Fail();

  if (content.loadsWithScene) {
    co_await bundles.LoadBundleOfAsset(content.prefab);
    co_await Wait::NextFrame();
    if (!MissionLoader::Instantiate(content, nullptr)) co_return progress->Fail();
  } else {
    // This MissionLoader starts on its own in the new scene, so a failure there doesn't fail this
    // request.
    Objects().Create("MissionLoader").Add<MissionLoader>();
  }
  co_await Wait::NextFrame();
  co_await Wait::Seconds(kSettleSeconds);
}
