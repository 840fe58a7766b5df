/*
 * Adds the rows for the wheels and the lottery.
 */
#include "game/progression/luck/LotteryManager.h"
#include "game/progression/luck/SpinManager.h"
#include "tests/saved/SavedChanges.h"

namespace {

const ChangesOf<SpinManager> kSpinChanges{
    {"GetSpinSpecialReward", [](auto& wheels) { wheels.GetSpinSpecialReward(1, 1, {}); }},
    {"SetEmptySpinList", [](auto& wheels) { wheels.SetEmptySpinList(0, false); }},
};

// One draw, used as a change and as what must precede other rows.
void DrawJackpot(LotteryManager& lottery) { lottery.GetReward(0); }

// The first watch and the new day are tested on a lottery already drawn from, so that they find
// something to alter in the record.
const ChangesOf<LotteryManager> kLotteryChanges{
    {"GetReward", DrawJackpot},
    {"SetEverDayFirstWatch", [](auto& lottery) { lottery.SetEverDayFirstWatch(); }, /*given=*/DrawJackpot},
    {"GetThreeReward", [](auto& lottery) { lottery.GetThreeReward(); }},
    {"GetSixReward", [](auto& lottery) { lottery.GetSixReward(); }},
    {"GetNineReward", [](auto& lottery) { lottery.GetNineReward(); }},
    {"NewDay", [](auto&) { BeginNewDay(); }, /*given=*/DrawJackpot},
};

}  // namespace
