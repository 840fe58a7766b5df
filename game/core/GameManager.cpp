/*
 * Holds the player's record in memory and writes it to storage as it changes. Simple setters go
 * through `Change`, which skips equal values and saves the rest; `AddExp` and `ResetDailyCounters`
 * alter several fields first and then save by themselves. Notifications are raised after the save,
 * so that listeners read the new record. `Load` replaces the whole record and brings its settings
 * into range before others use them.
 */
#include "game/core/GameManager.h"

#include "game/core/ConstsHelper.h"
#include "game/core/GameUtil.h"
#include "game/core/Language.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/ChangeControlType.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/core/notifications/IosUnlockCallback.h"
#include "game/core/notifications/PlayerExpUpgrade.h"
#include "game/core/notifications/PlayerLevelUpgrade.h"
#include "game/core/notifications/RefreshMapAds.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/PlayerExpEntity.h"
#include "game/sdk/QZSDKManager.h"
#include "game/sdk/USDKUtils.h"

namespace {

// Fields not named here keep the defaults of `GameData`. The language is stored by its name, which
// `CurLanguage` turns back into the enum.
GameData FirstRunRecord() {
  GameData record;
  record.language = NameOf(Device::Current().language);
  record.sensitivityNormal = 1.5f;
  record.sensitivityScope = 1;
  record.bloodEffect = true;
  record.playerLevel = 1;
  record.soundValue = 1;
  record.musicValue = 1;
  return record;
}

// In hours, and read at each call, so a changed setting counts from the next wait on.
TimeSpan MapAdsWait() { return TimeSpan::FromHours(QZSDKManager::Instance().mapAdsTime); }

}  // namespace

// Both arguments must have exactly the same type, which is why callers cast an enum to int first.
// The result lets a caller announce real changes only.
template <class T>
bool GameManager::Change(T& field, const T& value) {
  if (field == value) return false;
  field = value;
  SaveManager::Instance().Save(*this);
  return true;
}

void GameManager::OnCreate() { EngineNotifications::GotServerTime.Add(this, &GameManager::ResetDailyCounters); }

GameData GameManager::Save() const { return record; }

void GameManager::Load(std::optional<GameData> stored) {
  record = stored ? std::move(*stored) : FirstRunRecord();
  record.playerRole = 0;
  // Whatever a damaged record holds, the settings must be able to show.
  record.gameLayout = Clamp(record.gameLayout, 0, 1);
  // `PictureQuality` casts this number to the enum unchecked, so it must lie in the enum's range.
  // The clamp relies on `None` being the lowest value and `High` the highest.
  record.pictureQuality = Clamp(record.pictureQuality, static_cast<int>(PictureQualityType::None),
                                static_cast<int>(PictureQualityType::High));
  // `GetPerformance` never answers `None`, so the value differs and `Change` is sure to save.
  if (PictureQuality() == PictureQualityType::None) {
    SetPictureQuality(GetPerformance());  // which also stores a first run's record
  }
}

// Runs at each `GotServerTime`. The advertisement's wait and the pass counters are checked
// independently, and each saves only if it has changed.
void GameManager::ResetDailyCounters() {
  const DateTime now = TimeMgr::Instance().NowTime();
  if (TimeMgr::Instance().RestartIfTooLong(record.mapAdsTime, MapAdsWait())) SaveManager::Instance().Save(*this);
  if (TimeMgr::ContrastTwoDateTime(now, record.missionTime)) {
    // Becomes the time that the next comparison starts from. Without it the old date would remain,
    // and the counters would be cleared again at the next notification.
    record.missionTime = now;
    record.specialPassIndex = 0;
    record.mainPassIndex = 0;
    SaveManager::Instance().Save(*this);
  }
}

// ---- Settings

SystemLanguage GameManager::CurLanguage() const {
  // A stored name that the enum doesn't know reads as English; the record itself stays as it is.
  return EnumFromName<SystemLanguage>(record.language).value_or(SystemLanguage::English);
}

SystemLanguage GameManager::LanguageAt(int index) {
  // The leading `::` is needed: inside this class, plain `Language` means the member function.
  return index >= 0 && index < LanguageCount() ? ::Language::All()[index].name : SystemLanguage::English;
}

int GameManager::LanguageCount() { return static_cast<int>(::Language::All().size()); }

int GameManager::GetLanguageIndex() const {
  // The distance between two addresses, so `Of` must return an element of the very array behind
  // `All()`, not a copy. The third element gives 2.
  return static_cast<int>(&::Language::Of(CurLanguage()) - ::Language::All().data());
}

void GameManager::SetLanguage(const std::string& name) { Change(record.language, name); }

void GameManager::SetSensitivityNormal(float value) { Change(record.sensitivityNormal, value); }

void GameManager::SetSensitivityScope(float value) { Change(record.sensitivityScope, value); }

void GameManager::SetYAxis(bool inverted) { Change(record.yAxis, inverted); }

void GameManager::SetGameLayout(int layout) {
  // Choosing the present layout again raises nothing.
  if (Change(record.gameLayout, layout)) EngineNotifications::RaiseChangeTypeAction();
}

void GameManager::SetPictureQuality(PictureQualityType quality) {
  Change(record.pictureQuality, static_cast<int>(quality));
}

void GameManager::SetBloodEffect(bool shown) { Change(record.bloodEffect, shown); }

void GameManager::SetSoundValue(float volume) { Change(record.soundValue, volume); }

void GameManager::SetMusicValue(float volume) { Change(record.musicValue, volume); }

PictureQualityType GameManager::GetPerformance() {
  const int memory = Device::Current().SystemMemoryMb();
  // Slow drawing means `Low` however much memory there is. Both limits are inclusive: memory of
  // exactly `SystemMemoryMid` is still `Mid`.
  if (memory <= ConstsHelper::SystemMemoryLow || Device::Current().drawsSlowly) return PictureQualityType::Low;
  return memory <= ConstsHelper::SystemMemoryMid ? PictureQualityType::Mid : PictureQualityType::High;
}

bool GameManager::CheckHighPerformance() {
  return Device::Current().graphicsMemoryMb >= ConstsHelper::GraphicsMemorySize_Min &&
         Device::Current().SystemMemoryMb() >= ConstsHelper::SystemMemorySize_Min;
}

// ---- Profile

std::string GameManager::UID() const { return USDKUtils::UUser::UID(); }

const std::string& GameManager::NickName() {
  // A flag instead of a test for an empty name, so that a player without a name is not looked up
  // at every read.
  if (!beGetNickName) {
    nickName = GameUtil::ToNickName(USDKUtils::UUser::NickName());
    beGetNickName = true;
  }
  return nickName;
}

void GameManager::SetNickName(std::string name) { nickName = std::move(name); }

void GameManager::SetCountryId(int id) { Change(record.countryId, id); }

// ---- Level

void GameManager::SetPlayerLevel(int level) { Change(record.playerLevel, level); }

void GameManager::SetNowPlayerExp(int experience) { Change(record.nowPlayerExp, experience); }

// With 80 gathered, 100 needed and 50 added, the sum of 130 gains a level and leaves 30. If the
// next level needs only 20, those 30 wait for the next call, which compares again.
void GameManager::AddExp(int amount) {
  const auto& levels = ConfigManager::Instance().lstPlayerExpEntities.GetList();
  // Takes the last row for the top level, so the table must be in ascending order. At the top, or
  // with an empty table, nothing is saved or announced.
  if (levels.empty() || levels.back().level == record.playerLevel) return;
  record.nowPlayerExp += amount;
  const PlayerExpEntity* level = ReturnLevelEntity(record.playerLevel);
  // Without a row for the present level the experience still adds up, but no level is gained.
  const bool gainsLevel = level && record.nowPlayerExp >= level->ExpNeed;
  if (gainsLevel) {
    record.upgradeReward = true;
    record.nowPlayerExp -= level->ExpNeed;
    ++record.playerLevel;
  }
  // One save for all the fields above, which is why they are written directly and not through
  // `Change`.
  SaveManager::Instance().Save(*this);
  if (gainsLevel) EngineNotifications::RaisePlayerLevelUpgardeAction(record.playerLevel);
  // Carries the amount added, not the total, and follows the notice of the new level.
  EngineNotifications::RaisePlayerExpUpgradeAction(amount);
}

int GameManager::GetNeedExp() const { return GetLevelMaxExp(record.playerLevel); }

int GameManager::GetLevelMaxExp(int level) {
  const PlayerExpEntity* row = ReturnLevelEntity(level);
  return row ? row->ExpNeed : 0;
}

const PlayerExpEntity* GameManager::ReturnLevelEntity(int level) {
  // Matches the level's number, not the row's position.
  return ConfigManager::Instance().lstPlayerExpEntities.Find([level](const auto& row) { return row.level == level; });
}

void GameManager::SetRewardReceive() { Change(record.upgradeReward, false); }

// ---- Counters and offers

void GameManager::SetMainPassIndex(int count) { Change(record.mainPassIndex, count); }

void GameManager::SetSpecialPassIndex(int count) { Change(record.specialPassIndex, count); }

void GameManager::SetMapAdsTime(DateTime time) { Change(record.mapAdsTime, time); }

void GameManager::SetMapAdsTime() {
  // Calls the overload above, which saves; the notification then follows even if the time was the
  // same.
  SetMapAdsTime(TimeMgr::Instance().UtcNow() + MapAdsWait());
  EngineNotifications::RaiseRefreshMapAdsAction();
}

void GameManager::MapAdsTimeReduce() {
  // Moves the due time back: with 2 hours to skip, 15:00 becomes 13:00. There is no lower bound,
  // so the result may lie in the past.
  SetMapAdsTime(record.mapAdsTime.AddHours(-QZSDKManager::Instance().mapAdsSkipTime));
  EngineNotifications::RaiseRefreshMapAdsAction();
}

void GameManager::SetCanShowEvaluationWindow(bool allowed) { Change(record.canShowEvaluationWindow, allowed); }

void GameManager::SaveGiftShow() { Change(record.showRoleGift, true); }

void GameManager::SaveIosUnlock() {
  // The flag is saved once, but the notification goes out at every call.
  Change(record.iosUnlock, true);
  EngineNotifications::RaiseIosUnlock();
}

void GameManager::SaveIosAniUnlock() { Change(record.IosAniShow, true); }
