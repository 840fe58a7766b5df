#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/campaign/PhotoDatas.h"

class Texture;
struct Image;

// Today's photo missions and which of them are passed, and what the photo HUD's guides have taught. A player who has
// never taken a picture keeps his first list.
class PhotoMgr : public TSingleton<PhotoMgr>, public SaveAble<PhotoDatas> {
 public:
  // The missions of the n-th list that a player gets. Lists without a preset are drawn.
  struct Preset {
    int day = 0;
    std::vector<std::string> missionIDList;

    DESCRIBE(Preset, (), day, missionIDList)
  };

  std::vector<Preset> presetList;

  void OnCreate() override;
  PhotoDatas Save() const override { return record; }
  void Load(std::optional<PhotoDatas> stored) override;

  const std::vector<PhotoData>& GetPhotoDataList() const { return record.lstPhotoData; }
  // A mission that is not in today's list is not passed, and can't be.
  bool CheckPass(std::string_view missionId) const;
  void RegisterPass(std::string_view missionId);
  bool WasEverPassed(std::string_view missionId) const;
  bool CheckTodayGhostTaskOver() const;
  int PassTimes() const { return record.passTimes; }
  void RegisterPassTimes();
  // Of all pictures by which that mission was ever won, the finest: its score, 0 before that, and the print.
  static int BestScore(std::string_view missionId);
  static std::shared_ptr<Texture> BestPrint(std::string_view missionId);
  static void KeepPrint(std::string_view missionId, int score, const Image& print);
  // The coins of a first pass, before the pictures' score.
  static int GetReward();

  // The guide to the first picture is done; the one about the list of wanted pictures is.
  bool Tourist() const { return record.tourist; }
  bool Tourist2() const { return record.tourist2; }
  void RegisterTouristComplete();
  void RegisterTouristComplete2();

 private:
  void GotServerTimeCallback();
  void BeginList(std::string date);
  std::vector<std::string> InitPhotoDataList() const;
  void AddToList(const PhotoData& mission);

  PhotoDatas record;

  DESCRIBE(PhotoMgr, (Component), presetList)
};
