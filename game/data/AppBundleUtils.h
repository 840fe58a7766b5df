#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "game/data/AppBundleDownloadStatus.h"

// Where a delivered pack lies.
struct AssetLocation {
  std::string path;
  std::int64_t offset = 0;
  std::int64_t size = 0;
};

// The game's side of the platform's asset-pack service. On a system without the service nothing is downloaded, and no
// pack has a location.
namespace AppBundleUtils {

constexpr const char* kServiceClass = "com.games.gp.sdks.aab.AabResControler";

// The parameter is the per cent delivered with DOWNLOADING, the service's own number with WAITING_FOR_WIFI, else -1.
using Listener = std::function<void(AppBundleDownloadStatus status, int parameter)>;

// Before all the others.
void initEngine();
// The listener replaces the pack's former one.
void downloadAssets(const std::string& packName, Listener listener);
// Hears of every pack, after the pack's own listener. There is one at most.
void addGlobalListener(Listener listener);
// Nothing when the pack is not on the device.
std::optional<AssetLocation> getAssetsPath(const std::string& packName, const std::string& assetPath);

}  // namespace AppBundleUtils
