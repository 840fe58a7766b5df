#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "engine/base/Flags.h"
#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"

// The saved record of `AdsRoleMgr`. Fields without a suffix are track 0's, "_role2" is track 1 and "_role3" track 2.
struct AdsRoleItemData {
  Flags rewardReviceList;  // for each row of the table: whether it is claimed
  int watchAdsTime = 0;
  Flags rewardReviceList_role3;
  int WatchAdsTime_role3 = 0;
  Flags rewardReviceList_role2;
  int WatchAdsTime_role2 = 0;
  int adsRecomTime = 0;
  // Until the role of track 0, 1 and 2 is claimed.
  bool canshow = true;
  bool canshow3 = true;
  bool canshow2 = true;
  DateTime recomTime;  // when `adsRecomTime` last began at 0

  DESCRIBE(AdsRoleItemData, (), rewardReviceList, watchAdsTime, rewardReviceList_role3, WatchAdsTime_role3,
           rewardReviceList_role2, WatchAdsTime_role2, adsRecomTime, canshow, canshow3, canshow2, recomTime)
};

// Three tracks of rewarded videos. On each, every second video pays the next row of the AdsRole table, and the last row
// is a lead of the track's own. Tracks and rows count from 0; a number beyond them is a caller's fault, and throws.
class AdsRoleMgr : public TSingleton<AdsRoleMgr>, public SaveAble<AdsRoleItemData> {
 public:
  using Callback = std::function<void()>;

  static constexpr int kTracks = 3;
  static constexpr int kVideosPerReward = 2;

  Event<> videoCounted;

  void OnCreate() override;
  AdsRoleItemData Save() const override { return record; }
  void Load(std::optional<AdsRoleItemData> stored) override;

  static int RewardCount();
  // How many videos release that row.
  static int VideosFor(int index) { return (index + 1) * kVideosPerReward; }
  static int TrackLength() { return VideosFor(RewardCount() - 1); }
  static std::string RewardCodeOf(int index, int track);
  static std::string RoleOf(int track);

  int Watched(int track) const;
  bool IsFinished(int track) const { return Watched(track) >= TrackLength(); }
  // The first track that is finished.
  std::optional<int> RemoveList() const;
  bool IsClaimed(int index, int track) const;

  // Counts a video.
  void WatchAdsTime(int track);
  // Claims every row that so many videos release.
  void TryToGetReward(int watchtimes, int track);
  // Grants the row and shows it. `closeAction` runs when a lead's popup is left, after any other reward at once, and
  // never for a row that was claimed before.
  void ReceiveReward(int index, int track, Callback closeAction = {});
  // Claims what is left, whatever has been watched; `closeAction` runs once, at the end.
  void ReceiveAllReward(int track, Callback closeAction = {});

  // The tracks whose lead the player lacks.
  static std::vector<int> GetRoleRecomList();
  // How often the home screen has recommended a track today, and one more.
  int AdsRecomTime() const { return record.adsRecomTime; }
  void SaveAdsTime();

 private:
  void OnServerTime();

  AdsRoleItemData record;
};
