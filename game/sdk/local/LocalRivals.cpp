/*
 * Builds leaderboard rows from fixed tables and arithmetic, with no random numbers and no saved
 * state, so equal calls give equal rows. A rival is known throughout by his index in `kRivals`.
 * Each `Board` turns that index into a place, `ScoreOn` turns the place into a score, and `InfoOf`
 * makes up a profile that agrees with those scores. `On` picks the board, makes one row for each
 * rival and sorts them.
 */
#include "game/sdk/local/LocalRivals.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>

#include "engine/base/Text.h"

namespace LocalRivals {
namespace {

struct Rival {
  const char* name;
  int country;
};

constexpr Rival kRivals[] = {
    {"Ninepin", 4},     {"Old Tern", 12},   {"Marisol", 31},    {"Two Coats", 7}, {"Bramble", 22},
    {"Low Tide", 9},    {"Hobnail", 41},    {"Sable", 16},      {"Aunt Ida", 3},  {"Kestrel", 28},
    {"Half Past", 50},  {"Matchstick", 19}, {"Odalys", 35},     {"Quayside", 11}, {"Sparrowhawk", 26},
    {"The Baker", 44},  {"Tomasz", 8},      {"Windowbox", 14},  {"Velvet", 37},   {"Cold Tea", 1},
    {"Lantern", 23},    {"Pepperpot", 47},  {"Ferryman", 5},    {"Ingrid", 30},   {"Left Glove", 17},
    {"Noonday", 52},    {"Salt", 40},       {"Bellringer", 6},  {"Corvina", 33},  {"Dovetail", 20},
    {"Fishhook", 49},   {"Granny Knot", 2}, {"Hollis", 25},     {"Inkwell", 38},  {"Juniper", 13},
    {"Copperhead", 45}, {"Long Lunch", 10}, {"Mirek", 29},      {"Nettle", 18},   {"Ottoline", 51},
    {"Paperclip", 24},  {"Quill", 36},      {"Rain Check", 15}, {"Saffron", 42},  {"Tin Whistle", 27},
    {"Umbra", 48},      {"Vesper", 21},     {"Wren", 34},       {"Yardarm", 46},  {"Zinnia", 39},
    {"Button", 32},     {"Candlewick", 43}, {"Driftwood", 53},  {"Eleven", 5},    {"Foghorn", 12},
    {"Gooseberry", 26}, {"Hatpin", 9},      {"Iron Spoon", 31}, {"Jackdaw", 17},  {"Kettle", 22},
};
constexpr int kCount = std::size(kRivals);

struct Board {
  std::string_view rankType;
  float bestScore;
  // Returns 0 for the best, and must give each rival a different number below `kCount`, or two of
  // them tie. The multipliers 47 and 7 manage it because they share no factor with the 60 names.
  // The agent board turns each group of ten around (rival 13 gets 16) and so needs a multiple of
  // ten. Check all this when the list changes length.
  int (*placeOf)(int rival);  // each has a place of his own
};
constexpr Board kSolo{CommonRank::kPvpSolo, 2610, [](int rival) { return rival; }};
constexpr Board kTeams{CommonRank::kPvpMulti, 2610, [](int rival) { return rival * 47 % kCount; }};
// Good armour helps here as it does in a duel.
constexpr Board kAgent{CommonRank::kAgentNormal, 11840, [](int rival) { return rival / 10 * 10 + 9 - rival % 10; }};
constexpr Board kRoad{CommonRank::kRacingLoop, 6150, [](int rival) { return (rival * 7 + 30) % kCount; }};

constexpr float kThinning = 1.6f;  // the better, the farther apart
constexpr float kPointsARoom = 290;
constexpr float kPointsAMetre = 0.75f;  // with the zombies on it

// Place 0 has share 1 and gets the full best score. Place 30 of 60 has share 0.5, which the
// exponent lowers to about 0.33, so the solo board gives 861 of 2610.
float ScoreOn(const Board& board, int rival) {
  const float share = 1 - static_cast<float>(board.placeOf(rival)) / kCount;
  return std::round(board.bestScore * std::pow(share, kThinning));
}

struct Outfit {
  const char* suit;
  int fightPower;
};
constexpr Outfit kOutfits[] = {
    {"1*101*201*301", 420}, {"2*102*202*302", 1150}, {"3*103*203*303", 3100}, {"5*105*205*305", 7200}};
constexpr int kBestRifle = 114;
constexpr int kRifles = 14;
constexpr int kFirstCar = 101;
constexpr int kCars = 5;

// As the game itself writes them for its player.
std::string InfoOf(int rival) {
  const float skill = 1 - static_cast<float>(rival) / kCount;
  // The 0.01 keeps the top rival inside the table: skill 1 gives 3.99 and so index 3, where a
  // plain 4 would be past the end.
  const Outfit& outfit = kOutfits[static_cast<int>(skill * (std::size(kOutfits) - 0.01f))];
  // Integer division steps down from 114 for rival 0 to 101 for rival 59.
  const int rifle = kBestRifle - rival * kRifles / kCount;
  const int matches = 12 + rival * 7 % 31;
  const int wins = static_cast<int>(static_cast<float>(matches) * (0.4f + 0.4f * skill));
  const int power = outfit.fightPower * (1000 - rival * 17 % 23 * 8) / 1000;
  const float agentScore = ScoreOn(kAgent, rival);
  const int room = 1 + static_cast<int>(agentScore / kPointsARoom);
  const int metres = static_cast<int>(ScoreOn(kRoad, rival) / kPointsAMetre);
  // The placeholders are numbered because the fields don't follow the order of the arguments;
  // matches and wins are each written twice.
  return Format("{0}_{1}_{2}_{7}_{8}_{3}_{4}_{5}_{6}_{5}_{6}_1_{9}_{10}", kRivals[rival].country, outfit.suit, power,
                rifle, wins % 6, matches, wins, agentScore, room, metres, kFirstCar + rival % kCars);
}

}  // namespace

std::vector<CommonRankItem> On(std::string_view rankType) {
  constexpr const Board* kBoards[] = {&kSolo, &kTeams, &kAgent, &kRoad};
  const auto board = std::ranges::find(kBoards, rankType, &Board::rankType);
  if (board == std::end(kBoards)) return {};
  std::vector<CommonRankItem> rows;
  for (int rival = 0; rival < kCount; ++rival) {
    rows.push_back({.uid = Format("{0}", 700100 + rival * 37),
                    .nickname = Format("{0}*{1}", kRivals[rival].name, kRivals[rival].country),
                    .score = ScoreOn(**board, rival),
                    .info = InfoOf(rival)});
  }
  std::ranges::sort(rows, std::greater(), &CommonRankItem::score);
  return rows;
}

}  // namespace LocalRivals
