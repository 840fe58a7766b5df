/*
 * Reads and writes the ranking boards, and resets the progress of a period when a board reports a
 * new one. In `GetRankList`, `InitSelfMsg` and `RenewPeriod` the reply passes through `Accept`,
 * which stores the period, the settle time and the PVP score before rows are parsed or a callback
 * runs. `SetRanks` sends a score with a text such as `GetUserInfo` builds, and `ParsePlayer` takes
 * such a text apart again through `UserInfo`. Periods and settle times are in the preferences,
 * under the keys of `KeysOf`.
 */
#include "game/progression/modes/RankMgr.h"

#include <algorithm>
#include <limits>

#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameManager.h"
#include "game/core/GameUtil.h"
#include "game/core/TimeMgr.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/RankEntity.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/progression/modes/PvpShopManager.h"
#include "game/progression/modes/RacingCarMgr.h"
#include "game/progression/modes/RacingMgr.h"
#include "game/progression/modes/UserInfo.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/UPlayerUtils.h"

namespace {

// The furthest ahead that `IsPeriodOver` believes a stored settle time to be.
constexpr int kDaysOfAPeriod = 7;

struct BoardKeys {
  std::string_view name;  // in the log
  std::string_view period;
  std::string_view settleTime;
};

// The last two are preference keys. Renaming one loses what players have stored under it, and the
// next board could then look like a new period.
BoardKeys KeysOf(RankMode mode) {
  switch (mode) {
    case RankMode::PVP_Solo: return {"Solo", "Pvp_Cur_Period_Solo", "PvpSettleTime_Solo"};
    case RankMode::PVP_Multi: return {"Multi", "Pvp_Cur_Period_Multi", "PvpSettleTime_Multi"};
    case RankMode::AGENT_Normal: return {"Agent", "AgentCurPeriod", "AgentSettleTime"};
    case RankMode::Racing_Loop: return {"Racing", "RacingCurPeriod", "RacingSettleTime"};
    case RankMode::NONE: break;
  }
  return {"None", "Pvp_Cur_Period_None", "PvpSettleTime_None"};
}

// The racing board keeps all.
void BeginPeriod(RankMode mode) {
  if (const PvpMode pvpMode = RankMgr::GetPvpMode(mode); pvpMode != PvpMode::None) {
    PvpMgr::ClearLevelUpRewardRecord(pvpMode);
    // The shop's counts are shared by both PVP boards, so a new period of either one clears them.
    PvpShopManager::RefreshAllBuyCount();
    PvpMgr::SetPvpWinCountPeriod(pvpMode, 0);
    PvpMgr::SetPvpEnterCountPeriod(pvpMode, 0);
  } else if (mode == RankMode::AGENT_Normal) {
    AgentMgr::SetMaxScoreLoop(0);
  }
}

// Makes up a name once and saves it under the key, so that a player without a nickname is called
// the same whenever the list is read.
std::string KeptRandomName(const std::string& key) {
  std::string name = UPlayerUtils::GetString(key);
  if (name.empty()) {
    name = RankMgr::GetNameRandom();
    UPlayerUtils::Save(key, name);
  }
  return name;
}

}  // namespace

RankMode RankMgr::GetRankMode(PvpMode mode) {
  if (mode == PvpMode::Solo) return RankMode::PVP_Solo;
  return mode == PvpMode::Multi ? RankMode::PVP_Multi : RankMode::NONE;
}

PvpMode RankMgr::GetPvpMode(RankMode mode) {
  if (mode == RankMode::PVP_Solo) return PvpMode::Solo;
  return mode == RankMode::PVP_Multi ? PvpMode::Multi : PvpMode::None;
}

void RankMgr::GetRanks(RankMode mode, BoardCallback callback) {
  CommonRank::Instance().GetRankR100(ToText(mode), {}, [mode, callback = std::move(callback)](const auto& board) {
    if (callback) callback(board, mode);
  });
}

void RankMgr::SetRanks(RankMode mode, float score, float scoreExt, const std::string& userInfo,
                       SubmitCallback callback) {
  const auto onReply = [mode, callback = std::move(callback)](float stored, float storedExt, const std::string& raw) {
    if (callback) callback(stored, storedExt, raw, mode);
  };
  CommonRank::Instance().SetRanks(ToText(mode), score, scoreExt, userInfo, {}, onReply);
}

std::string RankMgr::GetUserInfo() {
  const EquipmentManager& armour = EquipmentManager::Instance();
  // The values are joined without names, so a reader can tell them only by their place. Moving or
  // removing one shifts all that follow, also for texts that are already on a board.
  const std::string fields[] = {
      ToText(GameManager::Instance().CountryId()),
      armour.GetCurEquipments(),
      ToText(armour.GetAllFightPower()),
      ToText(AgentMgr::MaxScoreLoop()),
      ToText(AgentMgr::MaxRoundLoop()),
      WeaponManager::Instance().curWeaponID,
      ToText(PvpMgr::PvpRepeatWinCount()),
      ToText(PvpMgr::GetPvpEnterCountPeriod(PvpMode::Solo)),
      ToText(PvpMgr::GetPvpWinCountPeriod(PvpMode::Solo)),
      ToText(PvpMgr::GetPvpEnterCountPeriod(PvpMode::Multi)),
      ToText(PvpMgr::GetPvpWinCountPeriod(PvpMode::Multi)),
      "1",
      ToText(RacingMgr::Instance().BestDis()),
      RacingCarMgr::Instance().CurCarID(),
  };
  return Join(fields, "_");
}

void RankMgr::GetRankList(RankMode mode, ListCallback callback) {
  GetRanks(mode, [callback = std::move(callback)](const CommonRankData& board, RankMode read) {
    // Also guards the next line, which reads `myRank` without a test of its own.
    if (!Accept(read, board)) return;
    const Player self = ParsePlayer(*board.myRank, read, true);
    std::vector<Player> rows;
    for (const CommonRankItem& row : board.ranks) rows.push_back(ParsePlayer(row, read, false));
    if (callback) callback(self, rows);
  });
}

void RankMgr::InitSelfMsg() {
  for (const RankMode mode : {RankMode::PVP_Solo, RankMode::PVP_Multi, RankMode::AGENT_Normal, RankMode::Racing_Loop}) {
    // The rows aren't needed here: `Accept` alone brings the period, the settle time and the PVP
    // scores up to date.
    GetRanks(mode, [](const CommonRankData& board, RankMode read) { Accept(read, board); });
  }
}

bool RankMgr::Accept(RankMode mode, const CommonRankData& board) {
  // Without the player's own row the whole reply is ignored, its period and settle time included.
  if (!board.myRank) return false;
  UpdatePeriodMsg(mode, board);
  if (const PvpMode pvpMode = GetPvpMode(mode); pvpMode != PvpMode::None) {
    PvpMgr::SetScore(ToInt(board.myRank->score), pvpMode);
  }
  return true;
}

Player RankMgr::ParsePlayer(const CommonRankItem& row, RankMode mode, bool isSelf, std::string_view nameKey) {
  const UserInfo info(row.info);
  Player player;
  // Set before the nickname, whose preference key is built from it.
  player.uid = row.uid.empty() ? Player::kNoUid : row.uid;
  player.nickname =
      row.nickname.empty() ? KeptRandomName(Format("{0}{1}", nameKey, player.uid)) : GameUtil::ToNickName(row.nickname);
  if (isSelf) {
    player.country = ToText(GameManager::Instance().CountryId());
  } else {
    // A nickname that passes the check carries the country itself; for others it comes from the
    // info text.
    player.country =
        PvpMgr::CheckPlayerNameAblePrase(row.nickname) ? GameUtil::ToCountryID(row.nickname) : info.GetCountry();
  }
  player.rankMode = mode;
  player.weapon = PvpMgr::kStandInWeapon;
  player.playnum = GameUtil::GetRandom(100, 300);
  // Both numbers are drawn anew at each parse and don't come from the board. `playnum` is the
  // upper bound here, so wins can't exceed games.
  player.winnum = GameUtil::GetRandom(0, player.playnum);
  player.score = ToInt(row.score);
  player.level = ConfigManager::Instance().GetPvpRankLevel(player.score);
  // Turns a place counted from 0 into one counted from 1, with 0 for no place: -1 and less give 0,
  // 0 gives 1, 41 gives 42. The upper bound keeps the + 1 from overflowing.
  player.rank = std::clamp(row.rankNum, -1, std::numeric_limits<int>::max() - 1) + 1;

  player.info = row.info;
  player.equips = info.GetEquips();
  player.fightPower = info.GetFightPower();
  player.agentMaxScore = info.GetAgentMaxScore();
  player.agentMaxRound = info.GetAgentMaxRound();
  player.realWeapon = info.GetWeapon();
  player.pvpRepeatWin = info.GetPvpRepeatWin();
  player.pvpEnterPeriod = info.GetPvpEnterPeriod(GetPvpMode(mode));
  player.pvpWinPeriod = info.GetPvpWinPeriod(GetPvpMode(mode));
  player.racingBestDis = info.GetRacingBestDis();
  player.racingCarID = info.GetRacingCarID();
  return player;
}

std::string RankMgr::GetNameRandom() {
  constexpr std::string_view kAlphabet = "abcdefghijklmnopqrstuvwxyz012345689ABCDEFGHIJKLMNOPQRSTUVWXYZ";
  std::string name = "Player_";
  // The length is drawn once, at the start of the loop, and each turn adds one character.
  for (int left = GameUtil::GetRandom(4, 8); left > 0; --left) name += kAlphabet[Random().Index(kAlphabet.size())];
  return name;
}

// One row of the table covers a ranking on all boards, and the mode picks its column. The result
// is empty for `NONE` and for a ranking without a row.
std::string RankMgr::GetRewardByRanking(int ranking, RankMode mode) {
  const RankEntity* const bracket = ConfigManager::Instance().GetRankEntity(ranking);
  if (!bracket || mode == RankMode::NONE) return {};
  if (mode == RankMode::AGENT_Normal) return bracket->agentReward;
  return mode == RankMode::Racing_Loop ? bracket->racingReward : bracket->pvpReward;
}

void RankMgr::UpdatePeriodMsg(RankMode mode, const CommonRankData& board) {
  // Made local because it is stored in this form and later set against the clock of `TimeMgr`.
  const DateTime settleTime = DateTime::FromUnixSeconds(board.nextSettleTime).ToLocalTime();
  DebugUtil::Log("{0}  Period______{1} nextSettleTimeParse______{2}", mode, board.period, settleTime);
  if (mode == RankMode::NONE) return;

  // Comes before the test of the period, so a moved settle time is kept even when the period stays
  // the same.
  if (settleTime != GetSettleTime(mode)) SetSettleTime(mode, settleTime);
  // With 7 stored, a board at 7 or 6 changes nothing, while one at 8, or at 5, is stored and
  // begins a period.
  const int former = GetPeriod(mode);
  // One that lies further ahead is from a clock that was wrong.
  if (former == board.period || former == board.period + 1) return;
  DebugUtil::Log("{0} Period Changed:PrevPeriod______{1} NewPeriod______{2}", KeysOf(mode).name, former, board.period);
  // Once this is stored, the next reply with the same number returns above and doesn't reset the
  // progress again.
  UPlayerUtils::Save(KeysOf(mode).period, board.period);
  BeginPeriod(mode);
}

int RankMgr::GetPeriod(RankMode mode) { return UPlayerUtils::GetInt(KeysOf(mode).period); }

DateTime RankMgr::GetSettleTime(RankMode mode) {
  return GameUtil::ToDateTime(UPlayerUtils::GetString(KeysOf(mode).settleTime));
}

void RankMgr::SetSettleTime(RankMode mode, DateTime time) { UPlayerUtils::Save(KeysOf(mode).settleTime, ToText(time)); }

bool RankMgr::IsPeriodOver(RankMode mode) {
  const TimeSpan left = GetSettleTime(mode) - TimeMgr::Instance().NowTime();
  // Three days left means that the period still runs; none left, or eight, means that it is over
  // and the board has to be asked again.
  return left <= TimeSpan() || left > TimeSpan::FromDays(kDaysOfAPeriod);
}

void RankMgr::RenewPeriod(RankMode mode, std::function<void()> begun) {
  if (!IsPeriodOver(mode)) return;
  GetRanks(mode, [begun = std::move(begun)](const CommonRankData& board, RankMode read) {
    // `begun` runs for each accepted reply, even if the board still reports the former period.
    if (Accept(read, board) && begun) begun();
  });
}
