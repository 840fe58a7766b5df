#pragma once

#include <string>

#include "engine/base/Device.h"
#include "engine/scene/TSingleton.h"
#include "game/core/GameData.h"
#include "game/core/PictureQualityType.h"
#include "game/data/ISaveAble.h"

struct PlayerExpEntity;

// The player's settings, his level, and the few flags and counters that belong to no other manager. Every change is
// saved at once, and before it is announced.
class GameManager : public TSingleton<GameManager>, public SaveAble<GameData> {
 public:
  void OnCreate() override;

  // ---- Settings
  const std::string& Language() const { return record.language; }
  SystemLanguage CurLanguage() const;
  // Where the language stands in the list of the settings window; 0, English, for one that is not offered there.
  int GetLanguageIndex() const;
  // The other way round; English for a place that the list lacks.
  static SystemLanguage LanguageAt(int index);
  static int LanguageCount();
  void SetLanguage(const std::string& name);
  float SensitivityNormal() const { return record.sensitivityNormal; }
  void SetSensitivityNormal(float value);
  float SensitivityScope() const { return record.sensitivityScope; }
  void SetSensitivityScope(float value);
  // Whether the vertical look is inverted.
  bool YAxis() const { return record.yAxis; }
  void SetYAxis(bool inverted);
  // Which layout of the controls a mission shows. A change raises `ChangeControlType`.
  int GameLayout() const { return record.gameLayout; }
  void SetGameLayout(int layout);
  // Takes effect with `GameController::UpdatePicQuality`.
  PictureQualityType PictureQuality() const { return static_cast<PictureQualityType>(record.pictureQuality); }
  void SetPictureQuality(PictureQualityType quality);
  bool BloodEffect() const { return record.bloodEffect; }
  void SetBloodEffect(bool shown);
  // Volumes, 0 to 1.
  float SoundValue() const { return record.soundValue; }
  void SetSoundValue(float volume);
  float MusicValue() const { return record.musicValue; }
  void SetMusicValue(float volume);

  // The picture quality that suits the device's memory.
  static PictureQualityType GetPerformance();
  static bool CheckHighPerformance();

  // ---- Profile
  std::string UID() const;
  // The first read fetches the name from the platform, even after `SetNickName`.
  const std::string& NickName();
  // For this run only; `USDKUtils::UUser::SaveNickName` keeps a name.
  void SetNickName(std::string name);
  int CountryId() const { return record.countryId; }
  void SetCountryId(int id);

  // ---- Level
  int PlayerLevel() const { return record.playerLevel; }
  void SetPlayerLevel(int level);
  // Experience gathered toward the next level.
  int NowPlayerExp() const { return record.nowPlayerExp; }
  void SetNowPlayerExp(int experience);
  // Gains one level at most, whatever the surplus. At the top level nothing is gathered.
  void AddExp(int amount);
  int GetNeedExp() const;
  // 0 and null for a level that the table lacks.
  static int GetLevelMaxExp(int level);
  static const PlayerExpEntity* ReturnLevelEntity(int level);
  // Whether the reward for a new level waits to be collected.
  bool UpgradeReward() const { return record.upgradeReward; }
  void SetRewardReceive();

  // ---- Missions passed today. Both return to 0 when the clock announces a new day.
  int MainPassIndex() const { return record.mainPassIndex; }
  void SetMainPassIndex(int count);
  int SpecialPassIndex() const { return record.specialPassIndex; }
  void SetSpecialPassIndex(int count);

  // ---- When the map offers its advertisement again
  DateTime MapAdsTime() const { return record.mapAdsTime; }
  void SetMapAdsTime(DateTime time);
  // Starts the wait anew, and shortens it. Both raise `RefreshMapAds`.
  void SetMapAdsTime();
  void MapAdsTimeReduce();

  // ---- Offers that come once
  bool CanShowEvaluationWindow() const { return record.canShowEvaluationWindow; }
  void SetCanShowEvaluationWindow(bool allowed);
  bool ShowRoleGift() const { return record.showRoleGift; }
  void SaveGiftShow();
  bool IosUnlock() const { return record.iosUnlock; }
  void SaveIosUnlock();
  bool IosAniShow() const { return record.IosAniShow; }
  void SaveIosAniUnlock();

  GameData Save() const override;
  void Load(std::optional<GameData> stored) override;

 private:
  // Saves unless the field has the value already; tells whether it changed.
  template <class T>
  bool Change(T& field, const T& value);
  void ResetDailyCounters();

  GameData record;
  std::string nickName;
  bool beGetNickName = false;
};
