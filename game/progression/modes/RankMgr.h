#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/DateTime.h"
#include "game/progression/modes/Player.h"
#include "game/progression/modes/PvpMode.h"
#include "game/sdk/CommonRank.h"

// The game's one way to the four leaderboards. It remembers each board's period and its end in the preferences, and
// resets what lasts for one period when a board reports the next.
//
// A callback runs on a later frame, at most once, perhaps never, and even when whoever asked is gone.
class RankMgr {
 public:
  using BoardCallback = std::function<void(const CommonRankData& board, RankMode mode)>;
  using SubmitCallback = std::function<void(float score, float scoreExt, const std::string& rawReply, RankMode mode)>;
  using ListCallback = std::function<void(const Player& self, const std::vector<Player>& rows)>;

  RankMgr() = delete;

  static RankMode GetRankMode(PvpMode mode);
  // `None` for a board that isn't one of PVP.
  static PvpMode GetPvpMode(RankMode mode);

  // ---- The service, plainly

  static void GetRanks(RankMode mode, BoardCallback callback);
  // The callback's scores are -1 when the submission failed.
  static void SetRanks(RankMode mode, float score, float scoreExt, const std::string& userInfo,
                       SubmitCallback callback = {});
  // What others learn of the player with his score; `UserInfo` reads it. Keep it out of the log.
  static std::string GetUserInfo();

  // ---- Boards as players

  // Reads a board and takes it in. A board that can't be read gives no call.
  static void GetRankList(RankMode mode, ListCallback callback);
  // Takes in all four boards.
  static void InitSelfMsg();
  // Takes in a reply: its period, and of a PVP board the own score. False, and nothing changes, without an own row.
  static bool Accept(RankMode mode, const CommonRankData& board);
  // A row without a name gets one, which it keeps under `nameKey` and its id.
  static Player ParsePlayer(const CommonRankItem& row, RankMode mode, bool isSelf,
                            std::string_view nameKey = "UserNickName_");
  static std::string GetNameRandom();
  // The reward codes of a final place; empty for one that has none.
  static std::string GetRewardByRanking(int ranking, RankMode mode);

  // ---- Periods

  static void UpdatePeriodMsg(RankMode mode, const CommonRankData& board);
  // 0, and the earliest date, until the board has been read once.
  static int GetPeriod(RankMode mode);
  static DateTime GetSettleTime(RankMode mode);
  static DateTime GetPvpSettleTime(PvpMode mode) { return GetSettleTime(GetRankMode(mode)); }
  static void SetSettleTime(RankMode mode, DateTime time);
  // Whether the board has to be read to learn of the present period: also when its end is more than a week away.
  static bool IsPeriodOver(RankMode mode);
  // Reads it in that case, and calls back when the new period has begun.
  static void RenewPeriod(RankMode mode, std::function<void()> begun = {});
};
