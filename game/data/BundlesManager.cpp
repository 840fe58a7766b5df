/*
 * Brings bundles from the manifest into memory. At creation it reads the manifest, makes one
 * `BundleState` for each entry in the same order, and then announces that it is ready; before
 * that, look-ups give null. `Request` downloads what is missing, and the notification of its
 * arrival leads on to `LoadBundle`, where the other load calls meet too. That routine leaves the
 * opening to `Open` and waits for it. Loaded bundles queue in `loadedList`, from which the oldest
 * is dropped when there are too many.
 */
#include "game/data/BundlesManager.h"

#include "engine/storage/FileRequest.h"
#include "engine/storage/JsonRecord.h"
#include "game/core/GameController.h"
#include "game/core/notifications/BundleDownloaded.h"
#include "game/core/notifications/BundleInited.h"
#include "game/data/AppBundleUtils.h"
#include "game/sdk/UPlayerUtils.h"

namespace {

constexpr const char* kCachedEditorKey = "BundleCachedEditor_";
using Status = BundleState::Status;

constexpr float kSecondsToInitWithoutBundles = 0.5f;

bool IsInstalled(const BundleInfo& bundle) { return GameController::Instance().localAB || bundle.Included; }

// With an empty path when the pack is not on the device.
AssetLocation Locate(const BundleInfo& bundle) {
  // An installed bundle is a file of its own, so the offset stays 0. The bundle "Level_A" is the
  // file "level_a".
  if (IsInstalled(bundle)) return {.path = BundlesManager::IncludedBundlesPath + ToLower(bundle.Name)};
  const std::optional<AssetLocation> location = AppBundleUtils::getAssetsPath(bundle.Name, bundle.Name);
  if (!location) {
    Log::Error("assetLocation is null______{0}", bundle.Name);
    return {};
  }
  Log::Info("assetLocation______{0}:path___{1}crc___0offset___{2}", bundle.Name, location->path, location->offset);
  return *location;
}

}  // namespace

void BundlesManager::OnCreate() {
  // Comes first, because `LoadManifest` asks the service which packs are on the device.
  AppBundleUtils::initEngine();
  if (AreBundlesOn()) {
    EngineNotifications::BundleDownloaded.Add(this, &BundlesManager::OnBundleDownloaded);
    StartRoutine(LoadManifest());
  } else {
    // The notification comes without bundles as well, so that whoever waits for it goes on. The
    // manifest stays unset, and look-ups give null.
    After(Wait::Seconds(kSecondsToInitWithoutBundles), [this] { AnnounceInited(); });
  }
}

void BundlesManager::OnDestroy() {
  for (BundleState& state : bundlesStatesDic) state.assetBundle.reset();
}

bool BundlesManager::AreBundlesOn() { return GameController::Instance().applyAB; }

bool BundlesManager::NeedsNoDownloads() { return !AreBundlesOn() || GameController::Instance().localAB; }

Routine BundlesManager::LoadManifest() {
  Log::Info("LoadManifest{0:f2}", Time().RealTime());
  const std::shared_ptr<const FileRequest> file = ReadFileAsync(Format("{0}{1}", IncludedBundlesUrl, ManifestName));
  co_await Wait::For(file);

  if (!FromJson(file->content, manifest.emplace())) {
    // The start screen waits for the notification, and the menus need no bundle.
    Log::Error("The bundles' manifest cannot be read: the game goes on without any bundle");
    // Drops whatever was read before the failure, so that look-ups don't work on part of a list.
    manifest.emplace();
  }
  for (const BundleInfo& bundle : manifest->Bundles) {
    const bool isOnDevice = IsInstalled(bundle) || AppBundleUtils::getAssetsPath(bundle.Name, bundle.Name);
    // The order must stay that of the manifest, since `StateOf` finds a state by its bundle's
    // index.
    bundlesStatesDic.emplace_back(bundle, isOnDevice);
  }
  // By now the states exist, so those who hear this can request bundles straight away.
  AnnounceInited();
}

void BundlesManager::AnnounceInited() {
  inited = true;
  EngineNotifications::RaiseBundleInited();
}

const BundleInfo* BundlesManager::GetBundleByName(std::string_view name) const {
  return manifest ? manifest->Get(name) : nullptr;
}

BundlesManager::Bundles BundlesManager::GetBundlesByNames(const std::vector<std::string>& names) const {
  Bundles bundles;
  for (const std::string& name : names) {
    // Unknown names are skipped, so the result can be shorter than the list of names.
    if (const BundleInfo* const bundle = GetBundleByName(name)) bundles.push_back(bundle);
  }
  return bundles;
}

BundleState* BundlesManager::GetSceneBundleState(std::string_view sceneName) {
  return manifest ? StateOf(manifest->FindBundleScene(sceneName)) : nullptr;
}

BundleState* BundlesManager::GetAssetBundleState(std::string_view assetName) {
  return manifest ? StateOf(manifest->FindBundleAsset(assetName)) : nullptr;
}

BundleState* BundlesManager::StateOf(const BundleInfo* bundle) {
  // The third bundle lies 2 after the start of the vector and has state 2. The pointer must
  // therefore point into the manifest's own list.
  return bundle ? &bundlesStatesDic.at(bundle - manifest->Bundles.data()) : nullptr;
}

// Meant to be asked repeatedly: true once the bundle is loaded, until then it starts whatever step
// is due. While a download or a load is running it starts nothing more.
bool BundlesManager::Request(const BundleInfo& bundle) {
  BundleState& state = *StateOf(&bundle);
  if (state.curStatus == Status::Loaded) return true;
  // The load is not started here: `OnBundleDownloaded` does it when the pack has arrived.
  if (state.curStatus == Status::Unknown) state.Download();
  // A failed load is tried again at the next request, from the copy on the device.
  if (state.curStatus == Status::LoadFail) state.curStatus = Status::Cached;
  if (state.curStatus == Status::Cached && !bundle.PreDownload) StartRoutine(LoadBundle(state));
  return false;
}

void BundlesManager::OnBundleDownloaded(const BundleInfo& bundle) {
  // One that is fetched ahead stays Cached until a load call asks for it.
  if (!bundle.PreDownload) StartRoutine(LoadBundle(*StateOf(&bundle)));
}

Routine BundlesManager::LoadBundle(BundleState& state) {
  Log::Info("LoadBundle_____{0}", state.bundle.Name);
  // Kept from the start, to tell a caller that must open the bundle from one that joins a load
  // already under way. A bundle that is not on the device, or whose load has failed, is neither
  // fetched nor retried here: the routine ends after a frame, and the caller must look at the
  // status.
  const Status statusAtFirst = state.curStatus;
  if (statusAtFirst == Status::Loaded) {
    Log::Info("Bundle Has Load_____{0}", state.bundle.Name);
    co_await Wait::NextFrame();
  }
  // A routine of the manager's own, so that the bundle is not left half loaded when the caller's is stopped.
  if (statusAtFirst == Status::Cached) StartRoutine(Open(state));
  while (state.curStatus == Status::Loading) co_await Wait::NextFrame();
  if (statusAtFirst == Status::Loading && state.curStatus == Status::Loaded) {
    Log::Info("Bundle Loaded Wait_____{0}", state.bundle.Name);
  }
  co_await Wait::NextFrame();
}

Routine BundlesManager::Open(BundleState& state) {
  // Set before the first wait, so that a second caller waits for this load and doesn't open the
  // bundle twice.
  state.curStatus = Status::Loading;
  const AssetLocation location = Locate(state.bundle);
  Log::Info("bundle path_____{0}:{1}", state.bundle.Name, location.path);
  const std::shared_ptr<AssetBundle::OpenRequest> opening = AssetBundle::OpenAsync(location.path, location.offset);
  co_await Wait::For(opening);

  if (opening->bundle) {
    state.SetLoaded(std::move(opening->bundle));
    KeepLoaded(state);
  } else {
    Log::Error("load bundle fail: {0}", state.bundle.Name);
    state.curStatus = Status::LoadFail;
  }
}

void BundlesManager::KeepLoaded(BundleState& state) {
  // Preloaded bundles never enter the list, so neither `ClearBundle` nor `BundleUnload` can unload
  // them.
  if (state.bundle.Preload) return;
  // A bundle that is loaded again moves to the back and is not listed twice.
  std::erase(loadedList, &state);
  loadedList.push_back(&state);
  // The order is that of loading, not of use. With a limit of 2 and A and B loaded, loading C
  // makes three, and A is unloaded.
  if (std::ssize(loadedList) > maxLoadedBundles) ClearBundle();
}

void BundlesManager::ClearBundle() {
  if (loadedList.empty()) return;
  loadedList.front()->Unload();
  loadedList.pop_front();
}

bool BundlesManager::CheckBundleCachedEditor(const BundleInfo& bundle) {
  return UPlayerUtils::GetInt(kCachedEditorKey + bundle.Name) == 1;
}

void BundlesManager::RegisterBundleCachedEditor(const BundleInfo& bundle) {
  UPlayerUtils::Save(kCachedEditorKey + bundle.Name, 1);
}

// The name is taken by value, because a routine can outlive the text its caller passed.
Routine BundlesManager::LoadBundleOfScene(std::string sceneName) {
  if (BundleState* const state = GetSceneBundleState(sceneName)) co_await LoadBundle(*state);
}

Routine BundlesManager::LoadBundleOfAsset(std::string assetName) {
  if (BundleState* const state = GetAssetBundleState(assetName)) co_await LoadBundle(*state);
}

Routine BundlesManager::LoadBundleCoroutine(BundleState& state, LoadCallback callback) {
  co_await LoadBundle(state);
  Log::Info("LoadBundleCoroutine____{0}", state.bundle.Name);
  // Called after a failed load too; the state's `curStatus` tells how it went.
  if (callback) callback(state);
}

bool BundlesManager::LoadBundleAsset(std::string_view assetName, LoadCallback callback) {
  return LoadAndCallBack(GetAssetBundleState(assetName), assetName, std::move(callback));
}

bool BundlesManager::LoadBundleScene(std::string_view sceneName, LoadCallback callback) {
  return LoadAndCallBack(GetSceneBundleState(sceneName), sceneName, std::move(callback));
}

// False means that no bundle holds the name, and the callback won't be called. True means that the
// load is done or started, not that it succeeds.
bool BundlesManager::LoadAndCallBack(BundleState* state, std::string_view name, LoadCallback callback) {
  if (!state) {
    Log::Error("No bundle holds '{0}'", name);
    return false;
  }
  if (state->curStatus == Status::Loaded) {
    Log::Info("Bundle Has Loaded____{0}", name);
    // Runs before this function returns, whereas a bundle that is not loaded yet is reported from
    // a routine, frames later.
    if (callback) callback(*state);
  } else {
    StartRoutine(LoadBundleCoroutine(*state, std::move(callback)));
  }
  return true;
}

void BundlesManager::BundleUnload(BundleState* state) {
  // Taking it off the list is the test of whether it may be unloaded: preloaded bundles and those
  // not in memory aren't listed, and neither is null, so `state` is used only when it was found.
  if (unloadBundlesEnterlevel && std::erase(loadedList, state) > 0) state->Unload();
}
