/*
 * Keeps one stored row per board for the player and merges it with the rivals when a board is
 * read. `Submit` replaces the row, holding on to a better score where the board's rules say so,
 * and `Read` works out the place. Both take the period from the same stored counter, which decides
 * whether an old row still counts on a board that starts afresh each week.
 */
#include "game/sdk/local/LocalBoards.h"

#include <algorithm>
#include <cmath>

#include "engine/storage/JsonRecord.h"
#include "game/core/TimeMgr.h"
#include "game/sdk/UPlayerUtils.h"
#include "game/sdk/local/LocalRivals.h"

namespace LocalBoards {
namespace {

constexpr int kDaysOfAPeriod = 7;
constexpr const char* kPeriodKey = "SDK_Period";

struct Rules {
  std::string_view rankType;
  bool scoreMayFall;
  bool forgetsAtNewPeriod;
};

constexpr Rules kBoards[] = {
    {CommonRank::kPvpSolo, true, false},
    {CommonRank::kPvpMulti, true, false},
    {CommonRank::kAgentNormal, false, true},
    {CommonRank::kRacingLoop, false, false},
};

struct StoredRow {
  float score = 0;
  float scoreExt = 0;
  std::string info;
  int period = 0;

  DESCRIBE(StoredRow, (), score, scoreExt, info, period)
};

const Rules* RulesOf(std::string_view rankType) {
  const auto found = std::ranges::find(kBoards, rankType, &Rules::rankType);
  return found == std::end(kBoards) ? nullptr : found;
}

std::string KeyOf(const Rules& board) { return Format("SDK_Board_{0}", board.rankType); }

// Doesn't fall when the device's clock is put back by a week or less. A period farther ahead was reached by a clock
// that was wrong, and counts for nothing.
int CurrentPeriod(DateTime now) {
  const DateTime firstMonday(2024, 1, 1);
  const int reached = UPlayerUtils::GetInt(kPeriodKey, 1);
  // Days 0 to 6 after the first Monday are period 1, and day 7 begins period 2. A clock set before
  // that Monday gives 1.
  const int period = std::max((now - firstMonday).Days() / kDaysOfAPeriod + 1, 1);
  // With 5 stored, a clock in period 5 or 4 gives 5 and writes nothing; one in period 3 or 6 gives
  // its own number and stores it.
  if (reached == period || reached == period + 1) return reached;
  UPlayerUtils::Save(kPeriodKey, period);
  return period;
}

DateTime NextMonday(DateTime now) { return TimeMgr::MondayOf(now).AddDays(kDaysOfAPeriod); }

std::optional<StoredRow> LoadRow(const Rules& board, int period) {
  StoredRow row;
  if (!FromJson(UPlayerUtils::GetString(KeyOf(board)), row)) return std::nullopt;
  // A row from any other period counts as none, so the first score of a new week is taken even if
  // it is lower.
  if (board.forgetsAtNewPeriod && row.period != period) return std::nullopt;
  return row;
}

CommonRankItem ItemOf(const StoredRow& row, int rankNum) {
  return {
      .uid = {}, .nickname = {}, .rankNum = rankNum, .score = row.score, .scoreExt = row.scoreExt, .info = row.info};
}

}  // namespace

std::optional<CommonRankData> Read(std::string_view rankType, DateTime now) {
  const Rules* const board = RulesOf(rankType);
  if (!board) return std::nullopt;

  CommonRankData data;
  data.period = CurrentPeriod(now);
  // The week ends at local midnight, so the time is converted to UTC before it becomes Unix
  // seconds.
  data.nextSettleTime = NextMonday(now).ToUniversalTime().ToUnixSeconds();
  const std::optional<StoredRow> row = LoadRow(*board, data.period);
  data.ranks = LocalRivals::On(rankType);
  data.myRank = ItemOf(row.value_or(StoredRow()), -1);
  if (row) {
    // Finds the first rival who isn't ahead, which needs rivals sorted from the highest score
    // down. With 90, 70 and 50, an own score of 70 goes to index 1, before the equal rival.
    const auto place =
        std::ranges::find_if(data.ranks, [&row](const auto& rival) { return rival.score <= row->score; });
    // Set before the insertion, which copies this row into the list and may invalidate `place`.
    data.myRank->rankNum = static_cast<int>(place - data.ranks.begin());
    data.ranks.insert(place, *data.myRank);
  }
  // Ranks count from 0 and are renumbered here because the insertion moves the rivals behind it.
  for (int rank = 0; CommonRankItem & each : data.ranks) each.rankNum = rank++;
  return data;
}

std::optional<CommonRankItem> Submit(std::string_view rankType, float score, float scoreExt, std::string_view info,
                                     DateTime now) {
  const Rules* const board = RulesOf(rankType);
  // JSON, the stored form, has no way to write NaN or infinity.
  if (!board || !std::isfinite(score) || !std::isfinite(scoreExt)) return std::nullopt;

  StoredRow row{score, scoreExt, std::string(info), CurrentPeriod(now)};
  const std::optional<StoredRow> former = LoadRow(*board, row.period);
  // Score and extra score stay together as a pair, while info and period are the new ones. With 80
  // stored, a submitted 60 leaves 80; an equal score brings its own extra score.
  if (former && !board->scoreMayFall && former->score > score) {
    row.score = former->score;
    row.scoreExt = former->scoreExt;
  }
  UPlayerUtils::Save(KeyOf(*board), ToJson(row));
  // The place isn't worked out here: the rank is 0 whatever the score, and `Read` finds the real
  // one.
  return ItemOf(row, 0);
}

}  // namespace LocalBoards
