/*
 * Searches the list from the front and returns pointers into `Bundles` itself. They hold while
 * that vector is unchanged, and `BundlesManager` computes a bundle's index from them, so a pointer
 * to a copy won't do.
 */
#include "game/data/BundleManifest.h"

#include <algorithm>

namespace {

const BundleInfo* FirstOf(const std::vector<BundleInfo>& bundles, auto matches) {
  const auto found = std::ranges::find_if(bundles, matches);
  return found == bundles.end() ? nullptr : &*found;
}

bool Holds(const BundleInfo& bundle, std::string_view name) {
  return std::ranges::find(bundle.Assets, name) != bundle.Assets.end();
}

}  // namespace

const BundleInfo* BundleManifest::Get(std::string_view name) const {
  return FirstOf(Bundles, [&](const BundleInfo& bundle) { return bundle.Name == name; });
}

const BundleInfo* BundleManifest::FindBundleScene(std::string_view sceneName) const {
  // Scenes and other assets are searched apart, so a scene and an asset of the same name don't
  // hide each other.
  return FirstOf(Bundles, [&](const BundleInfo& bundle) { return bundle.IsScene && Holds(bundle, sceneName); });
}

const BundleInfo* BundleManifest::FindBundleAsset(std::string_view assetName) const {
  return FirstOf(Bundles, [&](const BundleInfo& bundle) { return !bundle.IsScene && Holds(bundle, assetName); });
}
