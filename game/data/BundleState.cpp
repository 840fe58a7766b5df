/*
 * Follows one bundle from download to memory. `Download` registers `DownloadListener` with the
 * pack service, whose messages move `curStatus` and the byte counts; on completion a notification
 * lets the manager open the bundle and hand it over through `SetLoaded`. `Unload` goes back to
 * Cached, from where it can be loaded without another download.
 */
#include "game/data/BundleState.h"

#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "game/core/GameUtil.h"
#include "game/core/notifications/BundleDownloaded.h"
#include "game/core/notifications/BundleLoaded.h"
#include "game/data/AppBundleUtils.h"

namespace {

constexpr int kAllPerCent = 100;

}  // namespace

int BundleDownloadState::FProgress() const {
  // Without a size there is nothing to divide by, so the status alone decides between 0 and 100.
  if (totalSize == 0) return status == AppBundleDownloadStatus::COMPLETED ? kAllPerCent : 0;
  return ToInt(static_cast<float>(availableSize) / static_cast<float>(totalSize) * kAllPerCent);
}

BundleState::BundleState(const BundleInfo& bundle, bool isOnDevice)
    : bundle(bundle), curStatus(isOnDevice ? Status::Cached : Status::Unknown) {
  downloadState.totalSize = bundle.Size;
  if (isOnDevice) {
    downloadState.status = AppBundleDownloadStatus::COMPLETED;
    downloadState.availableSize = bundle.Size;
  }
}

void BundleState::Download() {
  Log::Info("=========(Request)Download:{0}_____{1:f2}==============", bundle.Name, Time().RealTime());
  // Set before the call, so that a message which arrives during it has the last word.
  curStatus = Status::Downloading;
  // The listener holds `this`: the state must stay at its address and outlive the service's
  // messages.
  AppBundleUtils::downloadAssets(bundle.Name, std::bind_front(&BundleState::DownloadListener, this));
}

void BundleState::DownloadListener(AppBundleDownloadStatus status, int parameter) {
  using enum AppBundleDownloadStatus;
  if (IsOnDevice()) return;
  downloadState.status = status;
  downloadState.param = parameter;
  switch (status) {
    case COMPLETED:
      curStatus = Status::Cached;
      downloadState.availableSize = downloadState.totalSize;
      // Raised after the status is Cached, because the manager may start loading within this call,
      // and it opens only cached bundles.
      EngineNotifications::RaiseBundleDownloaded(bundle);
      break;
    // At 40 per cent of 50,000,000 bytes this gives 20,000,000. The product is formed in 64 bits,
    // and multiplying first keeps the division from rounding the share to 0.
    case DOWNLOADING: downloadState.availableSize = downloadState.totalSize * parameter / kAllPerCent; [[fallthrough]];
    case PENDING:
    case TRANSFERRING:
    case WAITING_FOR_WIFI: curStatus = Status::Downloading; break;
    default: curStatus = Status::Unknown;  // the next request starts it again
  }
  Log::Info("DownloadListener______{0} status:{1} param:{2} progress:{3}", bundle.Name, status, parameter,
            GameUtil::FormatBytes(downloadState.availableSize, downloadState.totalSize));
}

void BundleState::SetLoaded(std::unique_ptr<AssetBundle> opened) {
  curStatus = Status::Loaded;
  // `opened` must not be null: its name is read just below.
  assetBundle = std::move(opened);
  Log::Info("==========Loaded:{0}______{1:f2}==============", assetBundle->Name(), Time().RealTime());
  EngineNotifications::RaiseBundleLoaded(bundle);
}

void BundleState::Unload() {
  // A state without an open bundle keeps its status, so one that is downloading or loading isn't
  // marked Cached.
  if (!assetBundle) return;
  Log::Info("Unload  AssetBundle_____{0}", assetBundle->Name());
  assetBundle.reset();
  curStatus = Status::Cached;
}
