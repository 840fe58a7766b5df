#pragma once

#include <cstdint>
#include <memory>

#include "engine/storage/AssetBundle.h"
#include "game/data/AppBundleDownloadStatus.h"
#include "game/data/BundleInfo.h"

// How much of a bundle, or of a group of them, is on the device.
struct BundleDownloadState {
  AppBundleDownloadStatus status = AppBundleDownloadStatus::PENDING;
  int param = 0;  // of the pack service's last message
  std::int64_t availableSize = 0;
  std::int64_t totalSize = 0;

  // Whole per cent.
  int FProgress() const;
};

// Where one bundle of the manifest stands on its way from the store into memory.
class BundleState {
 public:
  enum class Status {
    Unknown,  // not on the device
    Downloading,
    Cached,  // on the device, not in memory
    Loading,
    LoadFail,
    Loaded,
  };

  BundleState(const BundleInfo& bundle, bool isOnDevice);

  const BundleInfo& bundle;
  Status curStatus;
  BundleDownloadState downloadState;
  std::unique_ptr<AssetBundle> assetBundle;  // while it is Loaded

  bool IsOnDevice() const { return curStatus > Status::Downloading; }

  // The pack service keeps this state's address from here on.
  void Download();
  // Applies one message of the pack service. Those about a bundle that is on the device already are ignored.
  void DownloadListener(AppBundleDownloadStatus status, int parameter);
  void SetLoaded(std::unique_ptr<AssetBundle> opened);
  // What was taken from the bundle stays.
  void Unload();
};
