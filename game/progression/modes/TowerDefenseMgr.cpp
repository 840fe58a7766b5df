/*
 * Chooses the level for each night of tower defence and keeps the day's earnings under their caps.
 * `Init` collects the open levels, `Choice` narrows them to three by what has been held, and
 * `Tonight` holds one drawn from these until `RegisterPlayTimes` clears it. Progress and daily
 * counters sit in the saved record, while the draw pile and tonight's level last only as long as
 * the object. A server time of another day resets the daily part.
 */
#include "game/progression/modes/TowerDefenseMgr.h"

#include <algorithm>

#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameUtil.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/TowerDefenseEntity.h"
#include "game/progression/ItemManager.h"

namespace {

// Dates are stored and compared as text in this form, so another form would no longer match the
// saved ones.
constexpr const char* kPlayDateForm = "yyyy-MM-dd";

constexpr std::ptrdiff_t kLevelsToChooseFrom = 3;

constexpr int kBaseCandy = 30;
constexpr int kGiftsASack = 10;
constexpr int kCandyASack = 7;
constexpr int kCoinsAGift = 2;

std::string TodaysPlayDate() { return TimeMgr::Instance().NowTime().ToString(kPlayDateForm); }

}  // namespace

void TowerDefenseMgr::OnCreate() {
  EngineNotifications::GotServerTime.Add(this, &TowerDefenseMgr::GotServerTimeCallback);
}

void TowerDefenseMgr::Load(std::optional<TowerData> stored) {
  if (stored) {
    record = std::move(*stored);
    return;
  }
  // A first record gets the earliest date, which can be parsed like any other and never equals
  // today.
  record.prevPlayDate = DateTime::MinValue().ToString(kPlayDateForm);
  SaveManager::Instance().Save(*this);
}

void TowerDefenseMgr::Init() {
  for (const TowerDefenseEntity& row : ConfigManager::Instance().lstTowerEntity) {
    // The list points into the config table, whose rows must stay where they are. It is appended
    // to, so this is to run once, and before any level is asked for.
    if (row.open) towerList.push_back(&row);
  }
}

std::vector<const TowerDefenseEntity*> TowerDefenseMgr::Choice() const {
  std::vector<const TowerDefenseEntity*> levels = towerList;
  std::erase_if(levels, [this](const auto* level) { return std::ranges::count(record.heldLevels, level->id) > 0; });
  // With five levels and one held, this gives the second to the fourth. With three held only two
  // remain, so the last three of the whole list are taken, held or not.
  if (std::ssize(levels) >= kLevelsToChooseFrom) return {levels.begin(), levels.begin() + kLevelsToChooseFrom};
  return {towerList.end() - std::min(kLevelsToChooseFrom, std::ssize(towerList)), towerList.end()};
}

bool TowerDefenseMgr::RegisterHeld(const std::string& levelId) {
  // The flag is set whether or not the level is new, so a new level also uses up the day's first
  // bonus.
  const bool isFirstToday = !std::exchange(record.heldToday, true);
  const bool isNew = std::ranges::count(record.heldLevels, levelId) == 0;
  if (isNew) record.heldLevels.push_back(levelId);
  if (isNew || isFirstToday) SaveManager::Instance().Save(*this);
  if (!isNew) return isFirstToday;
  // This has to follow the push above, as `Choice` leaves out held levels. Holding the first of
  // five moves the choice on to the second, third and fourth, and the fourth comes next. If it
  // still waits in the draw pile it is left there, or it would come twice.
  const TowerDefenseEntity* const harder = Choice().back();
  if (std::ranges::count(randomTowerList, harder) == 0) tonight = harder;
  return true;
}

const TowerDefenseEntity* TowerDefenseMgr::GetTowerRandom() {
  // The pile is refilled only when it is empty, so a newly held level doesn't disturb the draws
  // that remain.
  if (randomTowerList.empty()) randomTowerList = Choice();
  if (randomTowerList.empty()) return nullptr;
  const TowerDefenseEntity* const drawn = GameUtil::TakeRandom(randomTowerList);
  DebugUtil::Log("圣诞关卡随机：{0}  {1}", drawn->id, randomTowerList.size());
  return drawn;
}

const TowerDefenseEntity* TowerDefenseMgr::Tonight() {
  if (!tonight) tonight = GetTowerRandom();
  return tonight;
}

void TowerDefenseMgr::RegisterPlayTimes() {
  // The next `Tonight` draws afresh. This belongs at the start of play: after `RegisterHeld` it
  // would discard the harder level set there.
  tonight = nullptr;
  ++record.playTimes;
  SaveManager::Instance().Save(*this);
}

void TowerDefenseMgr::UpdatePrevPlayDate() {
  // A game that has run past midnight has not heard of the new day, and with the new date it never would.
  GotServerTimeCallback();
  record.prevPlayDate = TodaysPlayDate();
  SaveManager::Instance().Save(*this);
}

bool TowerDefenseMgr::WasPlayedToday() const { return record.prevPlayDate == TodaysPlayDate(); }

void TowerDefenseMgr::SucessWindowSet() {
  if (!std::exchange(record.firstTimeDay, true)) SaveManager::Instance().Save(*this);
}

void TowerDefenseMgr::GetTowerDefenseCandy(int giftsLeft, int& coins, int& candy) {
  const auto capped = [](int earned, int room) { return std::max(std::min(earned, room), 0); };
  // Only full sacks count: 25 gifts give 2 * 7 + 30 = 44 candy and 50 coins, and no gifts still
  // give 30 candy. With room for 20 candy, 20 are paid; a total already above its cap pays 0, not
  // less.
  candy = capped(giftsLeft / kGiftsASack * kCandyASack + kBaseCandy,
                 ConstsHelper::TowerDefenseMaxCandy - record.todayCandyNum);
  coins = capped(giftsLeft * kCoinsAGift, ConstsHelper::TowerDefenseMaxMoney - record.todayMoneyNum);
  record.todayCandyNum += candy;
  record.todayMoneyNum += coins;
  SaveManager::Instance().Save(*this);
  ItemManager::Instance().AddItem(ItemType::Candy, candy);
  ItemManager::Instance().AddItem(ItemType::Coin, coins);
}

bool TowerDefenseMgr::CheckTodayCandyMax() const { return record.todayCandyNum >= ConstsHelper::TowerDefenseMaxCandy; }

bool TowerDefenseMgr::CheckTodayMoneyMax() const { return record.todayMoneyNum >= ConstsHelper::TowerDefenseMaxMoney; }

void TowerDefenseMgr::SetAdsTime() {
  ++record.showAdsTime;
  SaveManager::Instance().Save(*this);
}

std::vector<std::string> TowerDefenseMgr::GetScenesName() {
  return GameUtil::Distinct(ConfigManager::Instance().lstTowerEntity, &TowerDefenseEntity::scene);
}

void TowerDefenseMgr::GotServerTimeCallback() {
  if (!TimeMgr::ContrastTwoDateTime(TimeMgr::Instance().NowTime(), GameUtil::ToDateTime(record.prevPlayDate))) return;
  // Fields not named here return to their defaults, which clears all that belongs to one day. The
  // new record is complete before it is assigned, so the held levels survive the move. The old
  // play date stays too, so the reset can recur until `UpdatePrevPlayDate` sets the new one.
  record = {
      .playTimes = record.playTimes, .prevPlayDate = record.prevPlayDate, .heldLevels = std::move(record.heldLevels)};
  SaveManager::Instance().Save(*this);
}
