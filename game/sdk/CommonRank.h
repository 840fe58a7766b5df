#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Describe.h"

struct CommonRankItem {
  std::string uid;
  std::string nickname;
  int rankNum = -1;  // counted from 0; -1 is "not ranked"
  float score = -1;
  float scoreExt = -1;
  std::string info;  // exactly as it was submitted

  DESCRIBE(CommonRankItem, (), uid, nickname, rankNum, score, scoreExt, info)
};

struct CommonRankData {
  std::optional<CommonRankItem> myRank;  // absent when the board could not be read
  std::vector<CommonRankItem> ranks;     // best first
  int period = 0;
  std::int64_t nextSettleTime = 0;  // seconds since 1970

  DESCRIBE(CommonRankData, (), myRank, ranks, period, nextSettleTime)
};

// The client of the platform's leaderboards. Every request is answered once, on a later frame.
class CommonRank {
 public:
  static constexpr const char* kPvpSolo = "PVP_Solo";
  static constexpr const char* kPvpMulti = "PVP_Multi";
  static constexpr const char* kAgentNormal = "AGENT_Normal";
  static constexpr const char* kRacingLoop = "Racing_Loop";

  using BoardCallback = std::function<void(const CommonRankData& board)>;
  using SubmitCallback = std::function<void(float score, float scoreExt, const std::string& rawReply)>;

  static const CommonRank& Instance();

  // The top 100. Without service, on an error and for an unknown type the answer is an empty board.
  void GetRankR100(const std::string& rankType, const std::string& rules, BoardCallback callback) const;

  // The callback gets the scores that the board now holds, or -1 and -1 when the submission failed.
  void SetRanks(const std::string& rankType, float score, float scoreExt, const std::string& userInfo,
                const std::string& rules, SubmitCallback callback) const;
};
