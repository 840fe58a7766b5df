/*
 * Sends leaderboard requests to the platform and turns the JSON replies into typed answers. Each
 * request opens a handler through SDKLinkUI, which carries the caller's callback until the reply
 * comes. The rules arguments are not used.
 */
#include "game/sdk/CommonRank.h"

#include "engine/storage/JsonRecord.h"
#include "game/sdk/SDKLinkUI.h"

namespace {

constexpr size_t kMostRows = 100;

// What can't be read whole is not read at all.
template <class Answer>
Answer ReadOrDefault(const std::string& reply) {
  Answer answer;
  // A failed read may have filled some fields already, so a fresh default is returned instead; for
  // a CommonRankItem that means scores of -1.
  return FromJson(reply, answer) ? answer : Answer();
}

}  // namespace

const CommonRank& CommonRank::Instance() {
  static constexpr CommonRank kInstance;
  return kInstance;
}

void CommonRank::GetRankR100(const std::string& rankType, const std::string& /*rules*/, BoardCallback callback) const {
  const auto onReply = [callback = std::move(callback)](const std::string& reply) {
    auto board = ReadOrDefault<CommonRankData>(reply);
    // Cuts a longer reply: of 130 rows the first 100 stay, which are the best ones.
    if (board.ranks.size() > kMostRows) board.ranks.resize(kMostRows);
    if (callback) callback(board);
  };
  Platform().RequestBoard(SDKLinkUI::Instance().Open(onReply), rankType);
}

void CommonRank::SetRanks(const std::string& rankType, float score, float scoreExt, const std::string& userInfo,
                          const std::string& /*rules*/, SubmitCallback callback) const {
  const auto onReply = [callback = std::move(callback)](const std::string& reply) {
    const auto stored = ReadOrDefault<CommonRankItem>(reply);
    // The raw reply is handed on even when it could not be read.
    if (callback) callback(stored.score, stored.scoreExt, reply);
  };
  Platform().SubmitScore(SDKLinkUI::Instance().Open(onReply), rankType, score, scoreExt, userInfo);
}
