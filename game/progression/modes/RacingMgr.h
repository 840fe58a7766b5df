#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/modes/RacingDatas.h"
#include "game/progression/modes/RacingObstacleType.h"
#include "game/progression/modes/RacingZombiesType.h"

struct RacingEntity;
struct RacingObstacleEntity;
struct RacingZombieEntity;

// Racing: the tracks that have been won, and the best run on the endless road.
class RacingMgr : public TSingleton<RacingMgr>, public SaveAble<RacingDatas> {
 public:
  std::string advice;  // the id of the text that fits how the last car was wrecked

  RacingDatas Save() const override { return record; }
  void Load(std::optional<RacingDatas> stored) override;

  const std::vector<RacingData>& GetRacingDataList() const { return record.lstRacingData; }
  bool CheckPass(std::string_view missionID) const;
  // Only a track that was `open` at some start of the game can be passed.
  void RegisterPass(std::string_view missionID);

  // In their order, without the endless road.
  static std::vector<const RacingEntity*> Tracks();
  // The first track is, and each whose predecessor is won.
  bool IsOpen(const RacingEntity& track) const;
  // The first that is not won, or else the last. Null without tracks.
  const RacingEntity* NextTrack() const;

  // The best score of all wins on that track; 0 before the first.
  static int BestScoreOn(std::string_view trackId);
  // Says whether it is the best so far.
  static bool RegisterScoreOn(std::string_view trackId, int score);

  // On the endless road.
  int BestDis() const { return record.bestDis; }
  int BestScore() const { return record.bestScore; }
  // Both keep the better one. A better score also goes to the board, with the best distance as it is by then.
  void UpdateBestDis(int dis);
  void UpdateBestScore(int score);
  // Offline nothing is sent, now or later, and the callback doesn't run.
  void UploadScore(int score, std::function<void()> callback = {});

  // The scenes of all tracks, each once.
  static std::vector<std::string> GetScenesName();
  static SceneObject* GetCameraPrefab();
  // Null for a kind without a row.
  static const RacingZombieEntity* GetZombieEntity(RacingZombiesType type);
  static const RacingObstacleEntity* GetObstacleEntity(RacingObstacleType type);

 private:
  RacingDatas record;
};
