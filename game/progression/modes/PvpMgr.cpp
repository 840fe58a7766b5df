/*
 * Stores the scores, streaks and period counters of matches in the preferences and settles the
 * names and countries of players. Tiers are not stored: they are looked up from the score each
 * time, so a changed score moves the tier at once. UploadScore is the way a result reaches the
 * board, and it saves the new score only after the board has answered. Most of this is static and
 * keeps nothing in memory; the countries drawn for uids are the exception.
 */
#include "game/progression/modes/PvpMgr.h"

#include <algorithm>

#include "game/core/DebugUtil.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/CountryEntity.h"
#include "game/data/rows/PvpRankEntity.h"
#include "game/progression/modes/RankMgr.h"
#include "game/sdk/UPlayerUtils.h"
#include "game/sdk/USDKUtils.h"
#include "game/ui/FairyUIManager.h"

namespace {

// The spelling of these keys is part of the saved data: a player's values are lost from view if
// one is changed.
constexpr const char* kHighScoreKey = "PvpHightScore";
constexpr const char* kEnterCountKey = "Pvp_Enter_Count";
constexpr const char* kWinStreakKey = "Pvp_Repeat_Win_Count";
constexpr const char* kLossStreakKey = "Pvp_Repeat_Fail_Count";

// The mode is part of the key, so each mode has its own score, period counters and tier rewards,
// while the high score and the streaks are shared.
std::string PvpScoreKey(PvpMode mode) { return Format("PvpScore_{0}", mode); }
std::string PeriodWinsKey(PvpMode mode) { return Format("Pvp_Win_Count_Period_{0}", mode); }
std::string PeriodEntriesKey(PvpMode mode) { return Format("Pvp_Enter_Count_Period_{0}", mode); }
std::string TierRewardKey(PvpMode mode, int level) { return Format("PvpLevelUpReward_{0}_{1}", mode, level); }

}  // namespace

// Held at 0 or more both here and in SetScore, so a negative value already in the preferences does
// no harm either.
int PvpMgr::GetScore(PvpMode mode) { return std::max(0, UPlayerUtils::GetInt(PvpScoreKey(mode))); }
void PvpMgr::SetScore(int score, PvpMode mode) { UPlayerUtils::Save(PvpScoreKey(mode), std::max(0, score)); }
int PvpMgr::GetLevel(PvpMode mode) { return ConfigManager::Instance().GetPvpRankLevel(GetScore(mode)); }

// Goes from score to level to row. The row can be null, which InitOthersLevel checks for.
const PvpRankEntity* PvpMgr::GetPvpRankEntity(PvpMode mode) {
  return ConfigManager::Instance().GetPvpRankEntityByLevel(GetLevel(mode));
}

// The board is sent the whole new score, not the change: 10 with a value of -25 is sent as 0. The
// score is worked out here, before the reply, and the reply saves that same number.
void PvpMgr::UploadScore(int value, PvpMode mode, Callback callback) {
  // Offline, the callback never runs, so nothing that must happen may wait for it.
  if (!USDKUtils::UCommon::IsHaveInternet()) return;
  const int score = std::max(0, GetScore(mode) + value);
  const auto onReply = [score, mode, callback = std::move(callback)](float stored, float, const auto&, RankMode) {
    // A negative value is the sign that the board didn't take the score; the stored one then stays
    // as it was.
    if (stored < 0) return;
    // Saved before the callback, which can therefore read the new score and tier.
    SetScore(score, mode);
    if (callback) callback();
    DebugUtil::Log("PvpUploadScoreComplete_______模式:{0} 分数:{1}", mode, score);
  };
  RankMgr::SetRanks(RankMgr::GetRankMode(mode), static_cast<float>(score), 0, RankMgr::GetUserInfo(), onReply);
}

int PvpMgr::GetHeightScore() { return UPlayerUtils::GetInt(kHighScoreKey); }
void PvpMgr::SetHeightScore(int score) { UPlayerUtils::Save(kHighScoreKey, score); }
int PvpMgr::HeightLevelCurrent() { return ConfigManager::Instance().GetPvpRankLevel(GetHeightScore()); }

int PvpMgr::PvpEnterCount() { return UPlayerUtils::GetInt(kEnterCountKey); }
void PvpMgr::SetPvpEnterCount(int count) { UPlayerUtils::Save(kEnterCountKey, count); }
int PvpMgr::PvpRepeatWinCount() { return UPlayerUtils::GetInt(kWinStreakKey); }
void PvpMgr::SetPvpRepeatWinCount(int count) { UPlayerUtils::Save(kWinStreakKey, count); }
int PvpMgr::PvpRepeatFailCount() { return UPlayerUtils::GetInt(kLossStreakKey); }
void PvpMgr::SetPvpRepeatFailCount(int count) { UPlayerUtils::Save(kLossStreakKey, count); }
int PvpMgr::GetPvpWinCountPeriod(PvpMode mode) { return UPlayerUtils::GetInt(PeriodWinsKey(mode)); }
void PvpMgr::SetPvpWinCountPeriod(PvpMode mode, int count) { UPlayerUtils::Save(PeriodWinsKey(mode), count); }
int PvpMgr::GetPvpEnterCountPeriod(PvpMode mode) { return UPlayerUtils::GetInt(PeriodEntriesKey(mode)); }
void PvpMgr::SetPvpEnterCountPeriod(PvpMode mode, int count) { UPlayerUtils::Save(PeriodEntriesKey(mode), count); }

bool PvpMgr::CheckLevelUpReward(PvpMode mode, int level) {
  return UPlayerUtils::GetInt(TierRewardKey(mode, level)) == 1;
}

void PvpMgr::SetLevelUpReward(PvpMode mode, int level, bool taken) {
  UPlayerUtils::Save(TierRewardKey(mode, level), taken ? 1 : 0);
}

// Goes by the tiers in the config table; a flag saved for a level that is no longer there stays
// set.
void PvpMgr::ClearLevelUpRewardRecord(PvpMode mode) {
  for (const PvpRankEntity& tier : ConfigManager::Instance().lstPvpRankEntity) {
    SetLevelUpReward(mode, tier.level, false);
  }
}

void PvpMgr::ClearLevelUpRewardRecord() {
  // The modes are listed by hand, so a new one has to be added here to be cleared.
  for (const PvpMode mode : {PvpMode::None, PvpMode::Solo, PvpMode::Multi}) ClearLevelUpRewardRecord(mode);
}

void PvpMgr::GetPvpCount() { DebugUtil::Log("PVP次数：{0}", PvpEnterCount()); }

void PvpMgr::GetRepeatResult() {
  DebugUtil::Log("连胜：{0}", PvpRepeatWinCount());
  DebugUtil::Log("连败：{0}", PvpRepeatFailCount());
}

bool PvpMgr::CheckPlayerNameAblePrase(std::string_view nickname) { return std::ranges::count(nickname, '*') == 1; }

// An empty nickname asks for a random name at every call, so keep the result if it is to stay the
// same.
std::string PvpMgr::GetNameReal(const Player& player) {
  return player.nickname.empty() ? RankMgr::GetNameRandom() : GameUtil::ToNickName(player.nickname);
}

// A name in the platform's form carries the country itself. Otherwise one is drawn for the uid,
// and players who share a uid share it. With no country to draw, the id is "0".
std::string PvpMgr::GetPlayerCountry(const Player& player) {
  if (CheckPlayerNameAblePrase(player.nickname)) return GameUtil::ToCountryID(player.nickname);
  const CountryEntity* const country = GetCountryId(player.uid);
  return country ? country->id : "0";
}

const CountryEntity* PvpMgr::GetCountryId(const std::string& uid) {
  // A reference to the entry, so the draw below is remembered. If the draw gives null, the next
  // question tries again.
  const CountryEntity*& country = playerCountryIdDic[uid];
  if (!country) country = FairyUIManager::Instance().GetRandomCountry();
  return country;
}

Player PvpMgr::ParseRealPlayer(const CommonRankItem& row, bool isSelf) {
  return RankMgr::ParsePlayer(row, RankMode::NONE, isSelf, "PvpNickName_");
}
