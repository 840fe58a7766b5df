/*
 * Runs the daily jackpot: it draws from the marquee, tracks the day's three milestones and grants
 * what they bring. `GetEndLemp` picks a place and `GetReward` grants it and counts the draw; that
 * count makes milestones claimable, and a claim sets a flag in the record. When the server time
 * shows another day, `GotServerTimeCallback` hands the unclaimed prizes to `LateRewards` and
 * starts a fresh record. The number of claims for nine draws outlives the day, since it selects
 * the next prize from a fixed table.
 */
#include "game/progression/luck/LotteryManager.h"

#include <algorithm>

#include "game/core/AudioManager.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/core/notifications/PotPlay.h"
#include "game/data/SaveManager.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/daily/LateRewards.h"
#include "game/progression/luck/WeightedPick.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/JackPotWindow.h"
#include "game/ui/panels/MapPanel.h"

namespace {

constexpr size_t kPrizesFromAPool = 2;

struct NinePrize {
  ItemSnatch entry;
  const char* picture;
  const char* nameId;
};

// The order matters: the number of earlier claims is the index.
const NinePrize kNinePrizes[] = {
    {{.isWeapon = true, .id = "205", .count = 1, .probilty = 1}, "ui://dbglzfg7eyzy1si4p61", "jackpot_item1"},
    {{.id = "3", .count = 1, .probilty = 1, .quality = EquipmentQuality::史诗},
     "ui://dbglzfg7eyzy1si4p4l",
     "jackpot_item2"},
    {{.item = ItemType::LuxuryBox, .count = 2, .probilty = 1}, "ui://dbglzfg7oqsa1si4p7i", "jackpot_item3"},
};

// 0 claims give the weapon, 1 the piece of armour, and 2 or more stay at the last entry, the
// boxes.
const NinePrize& NinePrizeAfter(int claims) {
  return kNinePrizes[std::clamp<int>(claims, 0, std::ssize(kNinePrizes) - 1)];
}

// Runs as the callback of the weapon's reward in `GetNineReward`, and closes the panels it leaves
// behind.
void ShowSpecialWeapons() {
  FairyUIManager& windows = FairyUIManager::Instance();
  AudioManager::Instance().PlaySound(UISound::Click);
  windows.ShowWeaponLibrary(TiaoZhuanType::JackpotToWeapon, WeaponType::Special);
  for (const PanelName::Id left : {PanelName::JackPotWindow, PanelName::MapPanel, PanelName::HomePanel}) {
    windows.HidePanelNew(left);
  }
}

}  // namespace

void LotteryManager::OnCreate() {
  EngineNotifications::GotServerTime.Add(this, &LotteryManager::GotServerTimeCallback);
}

void LotteryManager::Load(std::optional<LotteryDatas> stored) {
  record = stored.value_or(LotteryDatas());
  SaveManager::Instance().Save(*this);
}

void LotteryManager::GotServerTimeCallback() {
  // True when the two times fall on different days, as `IsNowDay` relies on too.
  if (!TimeMgr::ContrastTwoDateTime(TimeMgr::Instance().NowTime(), record.startTime)) return;
  // Has to come before the reset, which wipes the draws and flags that decide what is due.
  if (RedPointShow()) LateRewards::Instance().Pay(TakeClaimable());
  // `startTime` stays old, so this can run again before the next draw; with no draws counted,
  // nothing is paid twice.
  record = {.NineGetTime = record.NineGetTime, .startTime = record.startTime, .NineTime = record.NineTime};
  SaveManager::Instance().Save(*this);
}

// ---- The marquee

void LotteryManager::SetEverDayFirstWatch() {
  record.firstGet = true;
  SaveManager::Instance().Save(*this);
}

// Each call draws anew, so the place shown by the light must be the one passed to `GetReward`.
int LotteryManager::GetEndLemp() const { return WeightedPick(HorseLempList, &ItemSnatch::probilty).value_or(0); }

std::function<void()> LotteryManager::GetReward(int index) {
  record.startTime = TimeMgr::Instance().NowTime();
  ++record.GetTimes;
  SaveManager::Instance().Save(*this);
  // The capture is evaluated right here, so the prize is granted now, while the notification and
  // the popup wait for the caller. `index` must lie within the list, or `at` throws.
  return [reveal = ItemManager::Instance().AddHiddenReward(GetCode(HorseLempList.at(index)))] {
    EngineNotifications::RaisePotPlay();
    reveal();
  };
}

// ---- Milestones

bool LotteryManager::IsClaimed(Milestone milestone) const {
  if (milestone == Milestone::Three) return record.threeget;
  return milestone == Milestone::Six ? record.sixget : record.nineget;
}

bool LotteryManager::IsClaimable(Milestone milestone) const {
  // The value of a milestone is its threshold: after six draws both `Three` and `Six` qualify,
  // unless already claimed.
  return record.GetTimes >= static_cast<int>(milestone) && !IsClaimed(milestone);
}

bool LotteryManager::RedPointShow() const {
  return std::ranges::any_of(kMilestones, [this](Milestone milestone) { return IsClaimable(milestone); });
}

std::vector<std::string> LotteryManager::TakeClaimable() {
  std::vector<std::string> codes;
  if (IsClaimable(Milestone::Three)) codes.push_back(DrawFromPool(threeRewardlist));
  if (IsClaimable(Milestone::Six)) codes.push_back(DrawFromPool(sixRewardlist));
  if (IsClaimable(Milestone::Nine)) codes.push_back(GetCode(NinePrizeAfter(record.NineGetTime++).entry));
  // Sets even the flags of milestones that weren't due, and doesn't save. That suits the day's
  // end, where the caller replaces the record and saves it.
  record.threeget = record.sixget = record.nineget = true;
  return codes;
}

void LotteryManager::ClaimFromPool(bool& isClaimed, const std::vector<ItemSnatch>& pool) {
  record.startTime = TimeMgr::Instance().NowTime();
  // `isClaimed` refers to a flag inside `record`, so it has to be set before the save to be
  // stored.
  isClaimed = true;
  SaveManager::Instance().Save(*this);
  GetTimesReward(pool);
}

void LotteryManager::GetTimesReward(const std::vector<ItemSnatch>& pool) {
  EngineNotifications::RaisePotPlay();
  ItemManager::Instance().AddReward(DrawFromPool(pool), Popup::Yes);
}

// Takes a copy of the pool, because each drawn entry is erased to keep it from coming twice.
// Entries are equally likely here, as `probilty` isn't read. A pool of one gives a single code, an
// empty one an empty string.
std::string LotteryManager::DrawFromPool(std::vector<ItemSnatch> pool) {
  std::vector<std::string> codes;
  while (codes.size() < kPrizesFromAPool && !pool.empty()) {
    const auto prize = pool.begin() + Random().Range(0, static_cast<int>(pool.size()));
    codes.push_back(GetCode(*prize));
    pool.erase(prize);
  }
  return Join(codes, ",");
}

void LotteryManager::GetNineReward() {
  // Refers into the fixed table, so it stays valid when `NineGetTime` changes below.
  const ItemSnatch& prize = NinePrizeAfter(record.NineGetTime).entry;
  record.startTime = record.NineTime = TimeMgr::Instance().NowTime();
  record.nineget = true;
  ItemManager::Instance().AddReward(GetCode(prize), Popup::Yes,
                                    prize.isWeapon ? ShowSpecialWeapons : ItemManager::Callback());
  ++record.NineGetTime;
  SaveManager::Instance().Save(*this);
  EngineNotifications::RaisePotPlay();
}

ItemSnatch LotteryManager::GetNineItemSnatch() const {
  // Unlike `NinePrizeAfter`, doesn't repeat the last entry after three claims.
  return record.NineGetTime < std::ssize(kNinePrizes) ? NinePrizeAfter(record.NineGetTime).entry : ItemSnatch();
}

bool LotteryManager::IsNowDay() const {
  return !TimeMgr::ContrastTwoDateTime(TimeMgr::Instance().NowTime(), record.NineTime);
}

// Leaves out today's claim, so the prize stays the same after claiming: after the first claim, 1 -
// 1 = 0 still selects the weapon.
ItemSnatch LotteryManager::TodaysNinePrize() const { return NinePrizeAfter(NineClaimsBeforeToday()).entry; }

std::string LotteryManager::GetNineRewardUrl() const { return NinePrizeAfter(NineClaimsBeforeToday()).picture; }

std::string LotteryManager::GetRewardName() const {
  return WindowTexts::GetLanguageStr(NinePrizeAfter(NineClaimsBeforeToday()).nameId);
}

// ---- Any prize

std::string LotteryManager::GetCode(const ItemSnatch& prize) {
  // Other items keep their plain count, even when marked `uncertain`.
  const bool mayGrow = prize.item == ItemType::Coin || prize.item == ItemType::Token;
  return prize.Code(mayGrow ? LootBoxes::GetUncertainReward(prize) : prize.count);
}

std::string LotteryManager::GetURL(const ItemSnatch& prize) {
  if (prize.IsItem()) return ItemManager::GetItemAniURL(NameOf(prize.item));
  if (prize.isWeapon) return WindowTexts::GetWeaponURl(WeaponManager::GetWeaponRewardIcon(prize.id));
  return EquipmentManager::GetUrl(prize.id);
}

std::string LotteryManager::GetJackURL(const ItemSnatch& prize) {
  // Only items have a separate picture for the marquee.
  return prize.IsItem() ? ItemManager::GetItemLuckDraw(NameOf(prize.item)) : GetURL(prize);
}

std::string LotteryManager::GetItemName(const ItemSnatch& prize) {
  if (prize.IsItem()) return ItemManager::GetItemDesc(NameOf(prize.item));
  return prize.isWeapon ? WeaponManager::GetWeaponName(prize.id) : EquipmentManager::GetEQName(prize.id);
}
