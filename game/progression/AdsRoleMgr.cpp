/*
 * Keeps the progress of three reward tracks in one saved record and pays out their rows.
 * `kTrackFields` maps a track's number to its fields, so the same code serves all three. Watching
 * a video just raises a count; claiming is a separate step that marks the row, saves, and then
 * grants the reward. The daily count of recommendations lives in the same record and starts again
 * from `OnServerTime`.
 */
#include "game/progression/AdsRoleMgr.h"

#include <array>

#include "engine/base/Text.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/AdsRoleEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/PlayerRoleMgr.h"

namespace {

// Where the record keeps a track.
struct TrackFields {
  int AdsRoleItemData::*watched;
  Flags AdsRoleItemData::*claimed;
  bool AdsRoleItemData::*shown;
};

// The place in this array is the track's number. The pairs cross over: track 1 goes with
// `canshow3` and track 2 with `canshow2`, as the record has them.
constexpr std::array<TrackFields, AdsRoleMgr::kTracks> kTrackFields{{
    {&AdsRoleItemData::watchAdsTime, &AdsRoleItemData::rewardReviceList, &AdsRoleItemData::canshow},
    {&AdsRoleItemData::WatchAdsTime_role2, &AdsRoleItemData::rewardReviceList_role2, &AdsRoleItemData::canshow3},
    {&AdsRoleItemData::WatchAdsTime_role3, &AdsRoleItemData::rewardReviceList_role3, &AdsRoleItemData::canshow2},
}};

}  // namespace

void AdsRoleMgr::OnCreate() { EngineNotifications::GotServerTime.Add(this, &AdsRoleMgr::OnServerTime); }

void AdsRoleMgr::Load(std::optional<AdsRoleItemData> stored) {
  record = stored.value_or(AdsRoleItemData());
  if (!stored) record.recomTime = TimeMgr::Instance().NowTime();
  // Gives each track a flag for each row of the table, also when the record is new or was saved
  // with a shorter table. `IsClaimed` relies on it.
  for (const TrackFields& track : kTrackFields) (record.*track.claimed).resize(RewardCount());
}

int AdsRoleMgr::RewardCount() { return static_cast<int>(ConfigManager::Instance().lstAdsRoleEntity.size()); }

std::string AdsRoleMgr::RewardCodeOf(int index, int track) {
  // One code for all tracks; or a lead for each, without a count: "Role_4|Role_3|Role_2".
  const auto codes = Split(ConfigManager::Instance().lstAdsRoleEntity.GetList().at(index).code, '|');
  // With the three leads above, track 1 gets "Role_3_1"; a single code comes back as it is.
  return codes.size() == 1 ? codes.front() : codes.at(track) + "_1";
}

std::string AdsRoleMgr::RoleOf(int track) {
  // The lead is in the last row, so its id is read from there.
  return ItemManager::AnalysisCode(RewardCodeOf(RewardCount() - 1, track)).id;
}

int AdsRoleMgr::Watched(int track) const { return record.*kTrackFields.at(track).watched; }

std::optional<int> AdsRoleMgr::RemoveList() const {
  for (int track = 0; track < kTracks; ++track) {
    if (IsFinished(track)) return track;
  }
  return std::nullopt;
}

bool AdsRoleMgr::IsClaimed(int index, int track) const { return (record.*kTrackFields.at(track).claimed).at(index); }

void AdsRoleMgr::WatchAdsTime(int track) {
  ++(record.*kTrackFields.at(track).watched);
  SaveManager::Instance().Save(*this);
  // Raised after the count has gone up and been saved, so listeners read the new number.
  videoCounted();
}

void AdsRoleMgr::TryToGetReward(int watchtimes, int track) {
  // Five videos release rows 0 and 1, which need 2 and 4, and stop at row 2, which needs 6. Rows
  // claimed earlier are passed over by `ReceiveReward`.
  for (int index = 0; index < RewardCount() && VideosFor(index) <= watchtimes; ++index) ReceiveReward(index, track);
}

void AdsRoleMgr::ReceiveReward(int index, int track, Callback closeAction) {
  if (IsClaimed(index, track)) return;
  const std::string code = RewardCodeOf(index, track);
  const GetRewardItem reward = ItemManager::AnalysisCode(code);
  const bool isRole = reward.getRewardType == GetRewardType::Role;

  (record.*kTrackFields[track].claimed)[index] = true;
  // The claim is marked and saved before anything is granted, so another call for this row ends at
  // the check above.
  if (isRole) record.*kTrackFields[track].shown = false;
  SaveManager::Instance().Save(*this);

  PlayerRoleMgr& roles = PlayerRoleMgr::Instance();
  // A lead whom the player already has is not granted again: the row counts as claimed and
  // `closeAction` runs at once.
  if (isRole && !roles.CheckRoleUnlock(reward.id)) {
    roles.RoleUnlock(reward.id, PlayerRoleMgr::Select::No);
    return PlayerRoleMgr::ShowObtained(reward.id, std::move(closeAction));
  }
  if (!isRole) ItemManager::Instance().AddAllReward(code, Popup::Yes);
  if (closeAction) closeAction();
}

void AdsRoleMgr::ReceiveAllReward(int track, Callback closeAction) {
  const int last = RewardCount() - 1;
  for (int index = 0; index < last; ++index) ReceiveReward(index, track);
  // `ReceiveReward` would drop the callback of a row claimed before, so in that case it runs here
  // instead. The earlier rows are claimed without it, which keeps it to one call.
  if (!IsClaimed(last, track)) return ReceiveReward(last, track, std::move(closeAction));
  if (closeAction) closeAction();
}

std::vector<int> AdsRoleMgr::GetRoleRecomList() {
  std::vector<int> tracks;
  for (int track = 0; track < kTracks; ++track) {
    if (!PlayerRoleMgr::Instance().CheckRoleUnlock(RoleOf(track))) tracks.push_back(track);
  }
  return tracks;
}

void AdsRoleMgr::SaveAdsTime() {
  ++record.adsRecomTime;
  SaveManager::Instance().Save(*this);
}

void AdsRoleMgr::OnServerTime() {
  const DateTime now = TimeMgr::Instance().NowTime();
  if (!TimeMgr::ContrastTwoDateTime(now, record.recomTime)) return;
  // Date and count change together, because the date tells which day the count belongs to.
  record.recomTime = now;
  record.adsRecomTime = 0;
  SaveManager::Instance().Save(*this);
}
