#pragma once

#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/BundleManifest.h"
#include "game/data/BundleState.h"

// Downloads and loads the asset bundles, and keeps only a few of them in memory. It raises `BundleInited` when it can
// be asked, then `BundleDownloaded` and `BundleLoaded` for each bundle.
//
// The game ships with bundles off (`GameController::applyAB`): then no manifest is read, every group counts as ready,
// and content is loaded by its resource path.
class BundlesManager : public TSingleton<BundlesManager> {
 public:
  using Manifest = BundleManifest;
  using BundleState = ::BundleState;
  using BundleDownloadState = ::BundleDownloadState;
  using Bundles = std::vector<const BundleInfo*>;
  // Runs whether or not the load worked: test the state's `assetBundle`.
  using LoadCallback = std::function<void(BundleState& state)>;

  static constexpr const char* ManifestName = "Manifest";
  static constexpr const char* IncludedBundlesPath = "Bundles/";  // among the packed files
  static constexpr const char* IncludedBundlesUrl = "file://Bundles/";

  int maxLoadedBundles = 3;  // besides the preload bundles; the one loaded earliest goes first
  bool unloadBundlesEnterlevel = false;
  std::deque<BundleState> bundlesStatesDic;  // in the manifest's order

  void OnCreate() override;
  void OnDestroy() override;

  // Whether `BundleInited` has been raised, which happens once.
  bool IsInited() const { return inited; }

  // ---- Single bundles. Look-ups give null for a name that the manifest lacks, and before it has been read.

  bool HasBundles() const { return manifest.has_value(); }
  const BundleInfo* GetBundleByName(std::string_view name) const;
  Bundles GetBundlesByNames(const std::vector<std::string>& names) const;
  BundleState* GetSceneBundleState(std::string_view sceneName);
  BundleState* GetAssetBundleState(std::string_view assetName);

  // Whether the bundle is loaded. If not, starts its download or, unless it is a pre-download bundle, its load.
  bool Request(const BundleInfo& bundle);
  // Ends when the bundle is loaded or has failed; does nothing for one that is not on the device.
  Routine LoadBundle(BundleState& state);
  // The same for the bundle that holds a scene or an asset. Without one, as with bundles off, they end at once.
  Routine LoadBundleOfScene(std::string sceneName);
  Routine LoadBundleOfAsset(std::string assetName);
  Routine LoadBundleCoroutine(BundleState& state, LoadCallback callback);
  // For a loaded bundle the callback runs inside the call. For an unknown name it never runs: that is logged, and the
  // result is false.
  bool LoadBundleAsset(std::string_view assetName, LoadCallback callback);
  bool LoadBundleScene(std::string_view sceneName, LoadCallback callback);
  // Null until its bundle is loaded; the first call requests that.
  template <class T>
  std::shared_ptr<T> LoadAsset(const std::string& assetName) {
    BundleState* const state = GetAssetBundleState(assetName);
    return state && Request(state->bundle) ? state->assetBundle->LoadAsset<T>(assetName) : nullptr;
  }
  // For whoever is done with a bundle. It is unloaded only while `unloadBundlesEnterlevel` is set.
  void BundleUnload(BundleState* state);
  // Unloads the one that was loaded earliest, preload bundles aside.
  void ClearBundle();

  // A stored mark, for tools that only pretend to download.
  static bool CheckBundleCachedEditor(const BundleInfo& bundle);
  static void RegisterBundleCachedEditor(const BundleInfo& bundle);

  // ---- Groups: all that a mission, a mode or a weapon needs. Each has its list, empty until the manifest has been
  // read; whether all of it is on the device and its preload bundles are loaded; a request for all of it, true once
  // all is loaded; and its combined download.

  const Bundles& GetMissionBundles(const std::string& missionId);
  bool CheckMissionReady(const std::string& missionId) {
    return NeedsNoDownloads() || IsReady(GetMissionBundles(missionId));
  }
  bool RequestMission(const std::string& missionId) { return RequestAll(GetMissionBundles(missionId)); }
  BundleDownloadState GetMissionDownloadState(const std::string& missionId) {
    return SumDownloads(GetMissionBundles(missionId));
  }

  const Bundles& GetTargetBundles();
  bool CheckTargetReady() { return NeedsNoDownloads() || IsReady(GetTargetBundles()); }
  bool RequestTarget() { return RequestAll(GetTargetBundles()); }
  BundleDownloadState GetTargetDownloadState() { return SumDownloads(GetTargetBundles()); }

  const Bundles& GetAgentNormalBundles(int region);
  bool CheckAgentNormalReady(int region) { return NeedsNoDownloads() || IsReady(GetAgentNormalBundles(region)); }
  bool RequestAgentNormal(int region) { return RequestAll(GetAgentNormalBundles(region)); }
  BundleDownloadState GetAgentNormalDownloadState(int region) { return SumDownloads(GetAgentNormalBundles(region)); }

  const Bundles& GetAgentLoopBundles();
  bool CheckAgentLoopReady() { return !AreBundlesOn() || IsReady(GetAgentLoopBundles()); }
  bool RequestAgentLoop() { return RequestAll(GetAgentLoopBundles()); }
  BundleDownloadState GetAgentLoopDownloadState() { return SumDownloads(GetAgentLoopBundles()); }

  const Bundles& GetPvpBundles();
  bool CheckPvpReady() { return NeedsNoDownloads() || IsReady(GetPvpBundles()); }
  bool RequestPvp() { return RequestAll(GetPvpBundles()); }
  BundleDownloadState GetPvpDownloadState() { return SumDownloads(GetPvpBundles()); }

  const Bundles& GetTowerBundles();
  bool CheckTowerReady() { return NeedsNoDownloads() || IsReady(GetTowerBundles()); }
  bool RequestTower() { return RequestAll(GetTowerBundles()); }
  BundleDownloadState GetTowerDownloadState() { return SumDownloads(GetTowerBundles()); }

  const Bundles& GetRacingBundles(const std::string& missionId);
  bool CheckRacingReady(const std::string& missionId) {
    return NeedsNoDownloads() || IsReady(GetRacingBundles(missionId));
  }
  bool RequestRacing(const std::string& missionId) { return RequestAll(GetRacingBundles(missionId)); }
  BundleDownloadState GetRacingDownloadState(const std::string& missionId) {
    return SumDownloads(GetRacingBundles(missionId));
  }

  const Bundles& GetWeaponBundles(const std::string& weaponId);
  bool CheckWeaponReady(const std::string& weaponId) {
    return NeedsNoDownloads() || IsReady(GetWeaponBundles(weaponId));
  }
  bool RequestWeapon(const std::string& weaponId) { return RequestAll(GetWeaponBundles(weaponId)); }
  BundleDownloadState GetWeaponDownloadState(const std::string& weaponId) {
    return SumDownloads(GetWeaponBundles(weaponId));
  }

  const Bundles& GetAllEquipBundles();
  bool CheckAllEquipReady() { return NeedsNoDownloads() || IsReady(GetAllEquipBundles()); }
  bool RequestAllEquip() { return RequestAll(GetAllEquipBundles()); }
  BundleDownloadState GetAllEquipDownloadState() { return SumDownloads(GetAllEquipBundles()); }

  Bundles GetPreDownloadBundles() const;
  bool CheckPreDownloadReady();
  bool RequestAllPreDownload() { return RequestAll(GetPreDownloadBundles()); }
  BundleDownloadState GetAllPreDownloadState() { return SumDownloads(GetPreDownloadBundles()); }

  // Suit pieces are ready only when their bundles are loaded.
  Bundles GetBeEquipBundles() const;
  bool CheckBeEquipReady();
  const BundleInfo* GetEquipBundle(const std::string& pieceId) const;
  bool CheckEquipReady(const std::string& pieceId);

  bool CheckSceneReady(std::string_view sceneName);
  static std::vector<std::string> GetWeaponBundlesNames(const std::string& weaponId);

 private:
  enum class Group { Mission, Target, AgentNormal, AgentLoop, Pvp, Tower, Racing, Weapon, AllEquip };

  static bool AreBundlesOn();
  static bool NeedsNoDownloads();

  Routine LoadManifest();
  void AnnounceInited();
  Routine Open(BundleState& state);
  void KeepLoaded(BundleState& state);
  void OnBundleDownloaded(const BundleInfo& bundle);
  bool LoadAndCallBack(BundleState* state, std::string_view name, LoadCallback callback);
  BundleState* StateOf(const BundleInfo* bundle);

  template <class Names>
  const Bundles& Remembered(Group group, const std::string& id, Names names);
  bool IsReady(const Bundles& bundles);
  bool RequestAll(const Bundles& bundles);
  BundleDownloadState SumDownloads(const Bundles& bundles);

  bool inited = false;
  std::optional<Manifest> manifest;
  std::deque<BundleState*> loadedList;  // without the preload bundles, oldest first
  std::map<std::pair<Group, std::string>, Bundles> groups;

  DESCRIBE(BundlesManager, (Component), maxLoadedBundles, unloadBundlesEnterlevel)
};
