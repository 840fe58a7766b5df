#pragma once

#include <string_view>
#include <vector>

#include "game/data/BundleInfo.h"

// The list of all bundles, as the file Bundles/Manifest holds it in JSON. Each look-up gives the first match, or null.
struct BundleManifest {
  using Bundle = BundleInfo;

  std::vector<BundleInfo> Bundles;

  const BundleInfo* Get(std::string_view name) const;
  const BundleInfo* FindBundleScene(std::string_view sceneName) const;
  const BundleInfo* FindBundleAsset(std::string_view assetName) const;

  DESCRIBE(BundleManifest, (), Bundles)
};
