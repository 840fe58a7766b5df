#include "game/flow/MissionLoader.h"

#include "engine/scene/SceneObject.h"
#include "game/core/LoadingSceneManager.h"
#include "game/data/BundlesManager.h"
#include "game/flow/LevelLoadMgr.h"

void MissionLoader::OnStart() {
  if (!container) container = &Object();
  container->DestroyChildren();

  const MissionContent content = MissionContent::Current();
  const bool isLoadedElsewhere = content.IsCampaign() && LoadingSceneManager::IsLoading();
  if (!isLoadedElsewhere && content.type != MissionType::Preview) StartRoutine(LoadMissionEntities(content));
}

Routine MissionLoader::LoadMissionEntities(MissionContent content) {
  BundlesManager& bundles = BundlesManager::Instance();
  co_await bundles.LoadBundleOfAsset(content.prefab);
  if (content.Instantiate(container.Get())) {
    bundles.BundleUnload(bundles.GetAssetBundleState(content.prefab));
    co_return;
  }
  co_await Wait::Until([] { return !LoadingSceneManager::IsLoading(); });
  LoadingSceneManager::Instance().LoadUI(PanelName::MapPanel, LevelLoadMgr::kFailureText);
}
