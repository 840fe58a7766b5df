/*
 * Works out which bundles a mission, a mode or a weapon needs and how far along they are. Names
 * come from MissionsManager, EquipmentManager or the weapon table, GetBundlesByNames turns them
 * into manifest entries, and Remembered keeps the finished list in `groups` under its group and
 * id. The ready checks, requests and download sums walk such a list and look up each bundle's
 * state afresh, so the lists are kept but not the answers.
 */
#include <algorithm>

#include "game/data/BundlesManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/campaign/MissionsManager.h"

namespace {

bool IsLoaded(const BundleState* state) { return state && state->curStatus == BundleState::Status::Loaded; }

// A preload bundle has to be in memory, while for another one the status Cached is enough. A null
// state is not ready.
bool IsReadyForUse(const BundleState* state) {
  return IsLoaded(state) || (state && !state->bundle.Preload && state->curStatus == BundleState::Status::Cached);
}

}  // namespace

// Screens ask in every frame, so a group's list is formed once.
template <class Names>
const BundlesManager::Bundles& BundlesManager::Remembered(Group group, const std::string& id, Names names) {
  static const Bundles kNone;
  // Nothing is stored this early: an empty list in the map would be found by later calls and hide
  // the real one.
  if (!manifest) return kNone;
  auto found = groups.find({group, id});
  // `names` runs only when the list is missing. Entries of a std::map stay in place when others
  // are added, so references handed out earlier remain valid.
  if (found == groups.end()) found = groups.emplace(std::pair(group, id), GetBundlesByNames(names())).first;
  return found->second;
}

const BundlesManager::Bundles& BundlesManager::GetMissionBundles(const std::string& missionId) {
  return Remembered(Group::Mission, missionId, [&] { return MissionsManager::GetMissionBundlesName(missionId); });
}

const BundlesManager::Bundles& BundlesManager::GetTargetBundles() {
  return Remembered(Group::Target, {}, MissionsManager::GetTargetBundlesName);
}

const BundlesManager::Bundles& BundlesManager::GetAgentNormalBundles(int region) {
  // The region becomes text because all groups share one map with string ids.
  return Remembered(Group::AgentNormal, ToText(region),
                    [&] { return MissionsManager::GetAgentNormalBundlesName(region); });
}

const BundlesManager::Bundles& BundlesManager::GetAgentLoopBundles() {
  return Remembered(Group::AgentLoop, {}, MissionsManager::GetAgentLoopBundlesName);
}

const BundlesManager::Bundles& BundlesManager::GetPvpBundles() {
  return Remembered(Group::Pvp, {}, MissionsManager::GetPvpBundlesName);
}

const BundlesManager::Bundles& BundlesManager::GetTowerBundles() {
  return Remembered(Group::Tower, {}, MissionsManager::GetTowerBundlesName);
}

const BundlesManager::Bundles& BundlesManager::GetRacingBundles(const std::string& missionId) {
  return Remembered(Group::Racing, missionId, [&] { return MissionsManager::GetRacingBundlesName(missionId); });
}

const BundlesManager::Bundles& BundlesManager::GetWeaponBundles(const std::string& weaponId) {
  return Remembered(Group::Weapon, weaponId, [&] { return GetWeaponBundlesNames(weaponId); });
}

const BundlesManager::Bundles& BundlesManager::GetAllEquipBundles() {
  return Remembered(Group::AllEquip, {}, EquipmentManager::GetAllBundlesName);
}

std::vector<std::string> BundlesManager::GetWeaponBundlesNames(const std::string& weaponId) {
  const WeaponEntity* const weapon = ConfigManager::Instance().GetWeaponEntity(weaponId);
  if (!weapon) return {};
  return {weapon->bundleName};
}

BundlesManager::Bundles BundlesManager::GetPreDownloadBundles() const {
  Bundles bundles;
  for (const BundleState& state : bundlesStatesDic) {
    if (state.bundle.PreDownload) bundles.push_back(&state.bundle);
  }
  return bundles;
}

bool BundlesManager::CheckPreDownloadReady() {
  // Being on the device is enough here, even for a preload bundle that is not loaded yet.
  const auto isAwaited = [](const BundleState& state) { return state.bundle.PreDownload && !state.IsOnDevice(); };
  return !AreBundlesOn() || (manifest && std::ranges::none_of(bundlesStatesDic, isAwaited));
}

BundlesManager::Bundles BundlesManager::GetBeEquipBundles() const {
  // Not kept in `groups`, so each call follows a change in what EquipmentManager answers.
  return GetBundlesByNames(EquipmentManager::Instance().GetBeEquipBundlesName());
}

bool BundlesManager::CheckBeEquipReady() {
  const auto isLoaded = [this](const BundleInfo* bundle) { return IsLoaded(StateOf(bundle)); };
  return !AreBundlesOn() || (manifest && std::ranges::all_of(GetBeEquipBundles(), isLoaded));
}

const BundleInfo* BundlesManager::GetEquipBundle(const std::string& pieceId) const {
  return GetBundleByName(EquipmentManager::GetBundleName(pieceId));
}

bool BundlesManager::CheckEquipReady(const std::string& pieceId) {
  return !AreBundlesOn() || IsLoaded(StateOf(GetEquipBundle(pieceId)));
}

bool BundlesManager::CheckSceneReady(std::string_view sceneName) {
  return NeedsNoDownloads() || IsReadyForUse(GetSceneBundleState(sceneName));
}

bool BundlesManager::IsReady(const Bundles& bundles) {
  const auto isReady = [this](const BundleInfo* bundle) { return IsReadyForUse(StateOf(bundle)); };
  // all_of is true for an empty list, so without the manifest test every group would count as
  // ready before its list can be formed.
  return manifest && std::ranges::all_of(bundles, isReady);
}

bool BundlesManager::RequestAll(const Bundles& bundles) {
  bool allLoaded = manifest.has_value();
  // `&=` does not short-circuit, so Request reaches every bundle even after one that is not
  // loaded. With `&&` the later ones would not be started in this call.
  for (const BundleInfo* const bundle : bundles) allLoaded &= Request(*bundle);
  return allLoaded;
}

BundleDownloadState BundlesManager::SumDownloads(const Bundles& bundles) {
  BundleDownloadState sum;
  for (const BundleInfo* const bundle : bundles) {
    // A bundle that is both included and preload adds to neither size.
    if (bundle->Included && bundle->Preload) continue;
    sum.totalSize += bundle->Size;
    sum.availableSize += StateOf(bundle)->downloadState.availableSize;
  }
  // With sizes 30 and 10, of which 30 and 4 are available, the sums are 34 of 40 and the group is
  // still DOWNLOADING.
  const bool complete = sum.availableSize == sum.totalSize;
  sum.status = complete ? AppBundleDownloadStatus::COMPLETED : AppBundleDownloadStatus::DOWNLOADING;
  return sum;
}
