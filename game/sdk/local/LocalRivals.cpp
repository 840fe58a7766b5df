#include "game/sdk/local/LocalRivals.h"

#include <cmath>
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
constexpr int kStepInTeams = 23;  // shares no factor with their number, so everybody has a place there, too

constexpr float kBestScore = 2610;
constexpr float kThinning = 1.6f;  // the better, the farther apart

struct Outfit {
  const char* suit;
  int fightPower;
};
constexpr Outfit kOutfits[] = {
    {"1*101*201*301", 420}, {"2*102*202*302", 1150}, {"3*103*203*303", 3100}, {"5*105*205*305", 7200}};
constexpr int kBestRifle = 114;
constexpr int kRifles = 14;

// As the game itself writes them for its player.
std::string InfoOf(const Rival& rival, int place) {
  const float skill = 1 - static_cast<float>(place) / kCount;
  const Outfit& outfit = kOutfits[static_cast<int>(skill * (std::size(kOutfits) - 0.01f))];
  const int rifle = kBestRifle - place * kRifles / kCount;
  const int matches = 12 + place * 7 % 31;
  const int wins = static_cast<int>(static_cast<float>(matches) * (0.4f + 0.4f * skill));
  const int power = outfit.fightPower * (1000 - place * 17 % 23 * 8) / 1000;
  return Format("{0}_{1}_{2}_0_0_{3}_{4}_{5}_{6}_{5}_{6}_1_0_101", rival.country, outfit.suit, power, rifle, wins % 6,
                matches, wins);
}

}  // namespace

std::vector<CommonRankItem> On(std::string_view rankType) {
  const bool isTeams = rankType == CommonRank::kPvpMulti;
  if (!isTeams && rankType != CommonRank::kPvpSolo) return {};
  std::vector<CommonRankItem> rows;
  for (int place = 0; place < kCount; ++place) {
    const int index = isTeams ? place * kStepInTeams % kCount : place;
    const Rival& rival = kRivals[index];
    const float share = 1 - static_cast<float>(place) / kCount;
    rows.push_back({.uid = Format("{0}", 700100 + index * 37),
                    .nickname = Format("{0}*{1}", rival.name, rival.country),
                    .score = std::round(kBestScore * std::pow(share, kThinning)),
                    .info = InfoOf(rival, index)});
  }
  return rows;
}

}  // namespace LocalRivals
