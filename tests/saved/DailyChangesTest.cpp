/*
 * Adds the rows for the sign-in week, the season pass, late rewards and mail, most of them a
 * single call on a fresh game.
 */
#include "game/data/rows/PermitEntity.h"
#include "game/progression/daily/LateRewards.h"
#include "game/progression/daily/MailMgr.h"
#include "game/progression/daily/PermitManager.h"
#include "game/progression/daily/SevenDayManager.h"
#include "tests/saved/SavedChanges.h"

namespace {

// In the row Claim the reward is taken beforehand, so the change under test is the one that
// closing the panel makes.
const ChangesOf<SevenDayManager> kSignInChanges{
    {"Claim", [](auto& week) { week.HideSevenDayPanel(); }, /*given=*/[](auto& week) { week.GetSevenDayReward(); }},
    {"SetReset", [](auto& week) { week.SetReset(); }},
};

// NewSeason skips 31 days, which leads from any date into another calendar month.
const ChangesOf<PermitManager> kPassChanges{
    {"SetPoint", [](auto& pass) { pass.SetPoint(15); }},
    {"Unlock", [](auto& pass) { pass.Unlock(); }},
    {"RewardCollect", [](auto& pass) { pass.RewardCollect(pass.RewardsOf(pass.GetPassRewardList().at(0)).at(0)); }},
    {"CollectAllReward", [](auto& pass) { pass.CollectAllReward(); }},
    {"NewSeason", [](auto&) { BeginNewDay(31); }},
};

// Show needs a reward that is waiting, so one is paid first.
const ChangesOf<LateRewards> kLateRewardChanges{
    {"Pay", [](auto& late) { late.Pay({"Item_Coin_5"}); }},
    {"PayPassPoints", [](auto& late) { late.PayPassPoints(15); }},
    {"Show", [](auto& late) { late.Show(); }, /*given=*/[](auto& late) { late.Pay({"Item_Coin_5"}); }},
};

const ChangesOf<MailMgr> kMailChanges{
    {"SetMailConfirm", [](auto& mail) { mail.SetMailConfirm("firm_welcome", {}); }},
    {"SetMailClick", [](auto& mail) { mail.SetMailClick("firm_welcome", {}); }},
};

}  // namespace
