/*
 * Picks the source by `applyAB`: bundles are asked for the bare name, the resources for folder and
 * name. A template missing from the bundles is not looked for in the resources.
 */
#include "game/data/BundledTemplate.h"

#include "engine/scene/Template.h"
#include "game/core/GameController.h"
#include "game/core/TestNeed.h"
#include "game/data/BundlesManager.h"

SceneObject* LoadBundledTemplate(std::string_view folder, const std::string& name) {
  if (GameController::Instance().applyAB) {
    const auto bundled = BundlesManager::Instance().LoadAsset<Template>(name);
    return bundled ? &bundled->Root() : nullptr;
  }
  return TestNeed::Instance().loadByResource ? LoadTemplate(std::string(folder) + name) : nullptr;
}
