/*
 * Keeps which tracks are won and the best endless run, and works out which track may be played.
 * Passes, best distance and best score are in the record, which is saved when one of them changes;
 * the best score of a single track goes to the preferences instead. `Tracks` gives the order on
 * which `IsOpen` and `NextTrack` rest.
 */
#include "game/progression/modes/RacingMgr.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameUtil.h"
#include "game/data/BundledTemplate.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/RacingEntity.h"
#include "game/data/rows/RacingObstacleEntity.h"
#include "game/data/rows/RacingZombieEntity.h"
#include "game/progression/FindBy.h"
#include "game/progression/modes/RankMgr.h"
#include "game/sdk/UPlayerUtils.h"
#include "game/sdk/USDKUtils.h"

namespace {

std::string BestScoreKey(std::string_view trackId) { return Format("Racing_Best_Score_{0}", trackId); }

}  // namespace

void RacingMgr::Load(std::optional<RacingDatas> stored) {
  if (stored) record = std::move(*stored);
  for (const RacingEntity& track : ConfigManager::Instance().lstRacingEntity) {
    if (track.open) record.lstRacingData.push_back({.missionId = track.id});
  }
  // The saved entries come first and win over the blank ones, so a won track stays won. An entry
  // also stays when its track is no longer `open`, and the win counts again once it returns.
  KeepFirstOfEach(record.lstRacingData, &RacingData::missionId);
  SaveManager::Instance().Save(*this);
}

bool RacingMgr::CheckPass(std::string_view missionID) const {
  const RacingData* const track = FindBy(record.lstRacingData, &RacingData::missionId, missionID);
  return track && track->pass;
}

void RacingMgr::RegisterPass(std::string_view missionID) {
  RacingData* const track = FindBy(record.lstRacingData, &RacingData::missionId, missionID);
  if (!track) return;
  track->pass = true;
  SaveManager::Instance().Save(*this);
}

std::vector<const RacingEntity*> RacingMgr::Tracks() {
  return ConfigManager::Instance().lstRacingEntity.FindAll(
      [](const RacingEntity& track) { return track.open && track.id != ConstsHelper::RACING_LEVEL_INFINITE; });
}

bool RacingMgr::IsOpen(const RacingEntity& track) const {
  const std::vector<const RacingEntity*> tracks = Tracks();
  // Compares addresses, so `track` has to be the table's own row; a copy isn't found and counts as
  // closed.
  const auto place = std::ranges::find(tracks, &track);
  if (place == tracks.end()) return false;
  // The predecessor is the one in the filtered list: if the second of three tracks isn't `open`,
  // the third waits for the first.
  return place == tracks.begin() || CheckPass(place[-1]->id);
}

const RacingEntity* RacingMgr::NextTrack() const {
  const RacingEntity* next = nullptr;
  for (const RacingEntity* const track : Tracks()) {
    // Set before the test, so that the last track remains when all are won. With the first of
    // three won, the loop stops at the second.
    next = track;
    if (!CheckPass(track->id)) break;
  }
  return next;
}

int RacingMgr::BestScoreOn(std::string_view trackId) { return UPlayerUtils::GetInt(BestScoreKey(trackId)); }

bool RacingMgr::RegisterScoreOn(std::string_view trackId, int score) {
  return UPlayerUtils::SaveBest(BestScoreKey(trackId), score);
}

void RacingMgr::UpdateBestDis(int dis) {
  if (dis <= record.bestDis) return;
  record.bestDis = dis;
  SaveManager::Instance().Save(*this);
}

void RacingMgr::UpdateBestScore(int score) {
  if (score <= record.bestScore) return;
  record.bestScore = score;
  SaveManager::Instance().Save(*this);
  // The upload reads the best distance from the record. After a run that betters both,
  // `UpdateBestDis` has to come first, or the board gets the former distance.
  UploadScore(score);
}

void RacingMgr::UploadScore(int score, std::function<void()> callback) {
  if (!USDKUtils::UCommon::IsHaveInternet()) return;
  RankMgr::SetRanks(RankMode::Racing_Loop, static_cast<float>(score), 0, RankMgr::GetUserInfo(),
                    [score, callback = std::move(callback)](auto&&...) {
                      if (callback) callback();
                      Log::Info("RacingUploadScoreComplete______模式:Racing_Loop 分数:{0}", score);
                    });
}

std::vector<std::string> RacingMgr::GetScenesName() {
  return GameUtil::Distinct(ConfigManager::Instance().lstRacingEntity, &RacingEntity::scene);
}

SceneObject* RacingMgr::GetCameraPrefab() {
  return LoadBundledTemplate("Bundles/Racing/Prefabs/", ConstsHelper::RACING_CAMERA_NAME);
}

const RacingZombieEntity* RacingMgr::GetZombieEntity(RacingZombiesType type) {
  return ConfigManager::Instance().lstRacingZombieEntity.First(NameOf(type));
}

const RacingObstacleEntity* RacingMgr::GetObstacleEntity(RacingObstacleType type) {
  return ConfigManager::Instance().lstRacingObstacleEntity.First(NameOf(type));
}
