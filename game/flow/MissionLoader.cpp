/*
 * Turns a mission's content into objects in the scene. Instantiate finds the template, clones it
 * and lets the mode set up the clone. It is called directly for a mission that loads with its
 * scene; otherwise OnStart reaches it through LoadMissionEntities, which sees to the bundle first.
 * During a preview, OnStart only empties the container.
 */
#include "game/flow/MissionLoader.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/LoadingSceneManager.h"
#include "game/data/BundlesManager.h"
#include "game/flow/LoadingController.h"
#include "game/progression/campaign/MissionsManager.h"

namespace {

const SceneObject* TemplateOf(const MissionContent& content) {
  if (content.prefab.empty()) return nullptr;
  return content.isResource ? LoadTemplate(content.prefab) : MissionsManager::GetLevelPrefabByName(content.prefab);
}

// Else every mission of a sitting would stay in memory.
void ReleaseTemplateOf(const MissionContent& content) {
  Resources().Release<Template>(content.isResource ? content.prefab : MissionsManager::kLevelFolder + content.prefab);
}

}  // namespace

bool MissionLoader::Instantiate(const MissionContent& content, SceneObject* parent) {
  if (const SceneObject* const original = TemplateOf(content)) {
    SceneObject& root = GameObjectUtil::Clone(*original, parent);
    ReleaseTemplateOf(content);
    // A mode without a setUp accepts the clone as it is. One that rejects it gets it destroyed, so
    // that no half-made mission stays in the scene.
    if (!content.setUp || content.setUp(root)) return true;
    Destroy(root);
  }
  DebugUtil::LogError("{0}", content.missingMessage);
  return false;
}

void MissionLoader::OnStart() {
  if (!container) container = &Object();
  container->DestroyChildren();

  const MissionContent content = CurrentMode().Content();
  const bool isLoadedElsewhere = content.loadsWithScene && LoadingSceneManager::IsLoading();
  const bool isPreview = GameController::Instance().missionType == MissionType::Preview;
  if (!isLoadedElsewhere && !isPreview) StartRoutine(LoadMissionEntities(content));
}

Routine MissionLoader::LoadMissionEntities(MissionContent content) {
  BundlesManager& bundles = BundlesManager::Instance();
  if (!content.isResource) co_await bundles.LoadBundleOfAsset(content.prefab);
  if (Instantiate(content, container.Get())) {
    bundles.BundleUnload(bundles.GetAssetBundleState(content.prefab));
    co_return;
  }
  // TurnBack starts a move of its own, so the one that is still under way has to end first.
  co_await Wait::Until([] { return !LoadingSceneManager::IsLoading(); });
  LoadingController::TurnBack(LoadingSceneManager::Instance().feePaid);
}
