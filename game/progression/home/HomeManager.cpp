/*
 * Repairs the saved record of the home base on loading, moves its currencies and starts new days.
 * Loading cleans the stored lists first and then adds what the tables have and the save lacks, so
 * later lookups find an entry for each kind in the tables. Currency changes end in SetItem, which
 * saves before it notifies. The server-time callback compares the market's day and the errands'
 * day with the present one, each by its own time stamp. The price functions read a code and send
 * it either to ItemManager or to the home currencies.
 */
#include "game/progression/home/HomeManager.h"

#include <algorithm>
#include <cstdint>
#include <limits>

#include "engine/base/Log.h"
#include "engine/ui/stage/DoubleTap.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/BlackMartChange.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/core/notifications/HomeItemChanged.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/HomeItemEntity.h"
#include "game/data/rows/HomeSkillEntity.h"
#include "game/progression/FindBy.h"
#include "game/progression/ItemManager.h"

namespace {

// Of two elements with the same key, the first stays.
template <class Element, class Key>
void DropRepeats(std::vector<Element>& list, Key Element::*key) {
  // The list is emptied by the exchange and refilled from the old contents, so FindBy sees just
  // the elements kept so far. Keys 1, 2, 1 leave 1, 2.
  for (const Element& element : std::exchange(list, {})) {
    if (!FindBy(list, key, element.*key)) list.push_back(element);
  }
}

// A negative count would mislead other code: GetItem uses -1 for an unknown kind, and GetPrice
// turns the number of bought desks into an unsigned index. The office starts at 1, so its floor is
// 1 and not 0.
void RaiseDamagedCounts(HomeData& record) {
  const auto raise = [](int& count) { count = std::max(count, 0); };
  raise(record.homeLevel);
  raise(record.workBenchLevel);
  raise(record.blackMartLevel);
  raise(record.unlockEntrustCount);
  record.entrustLevel = std::max(record.entrustLevel, 1);
  for (HomeItemData& item : record.dataList) raise(item.count);
  for (HomeSkillData& skill : record.skillDataList) raise(skill.level);
}

}  // namespace

void HomeManager::OnCreate() {
  // From here on, rewards of the HomeItem kind can reach this object through Grant.
  ItemManager::Instance().RegisterRewardKind(GetRewardType::HomeItem, this);
  EngineNotifications::GotServerTime.Add(this, &HomeManager::GotServerTimeCallback);
}

void HomeManager::Load(std::optional<HomeData> stored) {
  record = std::move(stored).value_or(HomeData());
  DropRepeats(record.dataList, &HomeItemData::id);
  // Skills are compared by skillName, not by id, because the lookups of this class search by
  // skillName.
  DropRepeats(record.skillDataList, &HomeSkillData::skillName);
  RaiseDamagedCounts(record);
  // A choice ends with its window, also if the game ended there: the weapon could go on two errands.
  for (EntrustTaskData& entry : record.entrustTaskDatas) {
    if (entry.IsAvailable()) entry.weaponId.clear();
  }

  const ConfigManager& tables = ConfigManager::Instance();
  for (const HomeItemEntity& row : tables.lstHomeItemEntity) {
    // Only a currency that the save lacks gets its initial count; one that was spent down to 0
    // keeps its entry and is not refilled.
    if (!FindBy(record.dataList, &HomeItemData::id, row.id)) record.dataList.push_back({row.id, row.initCount});
  }
  for (const HomeSkillEntity& row : tables.lstHomeSkillEntity) {
    // A row whose type is no HomeSkill name is passed over. A new entry starts locked at level 0,
    // by the defaults of HomeSkillData.
    const std::optional<HomeSkill> skill = GetHomeSkill(row.type);
    if (skill && !FindBy(record.skillDataList, &HomeSkillData::skillName, *skill)) {
      record.skillDataList.push_back({row.id, *skill});
    }
  }
  Store();
}

void HomeManager::Store() { SaveManager::Instance().Save(*this); }

void HomeManager::GotServerTimeCallback() {
  RestartEndlessTasks();
  const DateTime now = TimeMgr::Instance().NowTime();
  // The stamp is replaced together with the reset, so a second signal on the same day does not
  // give back purchases or the paid refresh.
  if (TimeMgr::ContrastTwoDateTime(now, record.BlackMartSignTime)) {
    record.BlackMartSignTime = now;
    record.blackMarkDatas.clear();
    record.refreshShop = false;
    Store();
    EngineNotifications::RaiseBlackMartAction();
  }
  if (TimeMgr::ContrastTwoDateTime(now, record.EntrustRefreshTime)) {
    record.EntrustRefreshTime = now;
    record.dayRefershNum = 0;
    // Needs no Store of its own: AnnounceTasks saves the new stamp, the counter and the drawn
    // errands together.
    RefreshTaskDay();
    AnnounceTasks();
  }
}

int HomeManager::GetItem(HomeItemType type) const {
  const HomeItemData* const item = FindBy(record.dataList, &HomeItemData::id, NameOf(type));
  return item ? item->count : -1;
}

void HomeManager::SetItem(HomeItemType type, int amount) {
  HomeItemData* const item = FindBy(record.dataList, &HomeItemData::id, NameOf(type));
  if (!item) return;
  item->count = amount;
  Store();
  EngineNotifications::RaiseHomeItemChanged();
}

void HomeManager::AddItem(HomeItemType type, int amount) {
  const HomeItemEntity* const row = ConfigManager::Instance().GetHomeItemEntityByID(NameOf(type));
  const int cap = row ? row->maxCount : std::numeric_limits<int>::max();
  // The sum is made in 64 bits so that a large grant cannot overflow before it is clamped. With 30
  // held and a cap of 100, adding 90 gives 100 and adding -50 gives 0. For an unknown kind GetItem
  // gives -1, but SetItem then finds no entry and drops the result.
  SetItem(type, static_cast<int>(std::clamp<int64_t>(int64_t{GetItem(type)} + amount, 0, cap)));
}

bool HomeManager::AddItem(std::string_view type, int count) {
  const std::optional<HomeItemType> currency = EnumFromName<HomeItemType>(type);
  if (currency) AddItem(*currency, count);
  return currency.has_value();
}

void HomeManager::AddItem(std::string_view code) { Grant(ItemManager::AnalysisCode(code)); }

bool HomeManager::Cost(HomeItemType type, int num, const Callback& successCallback, const Callback& failCallback) {
  // An unknown kind counts as -1 here, so even a price of 0 fails for it.
  if (GetItem(type) < num) {
    if (failCallback) failCallback();
    return false;
  }
  ui::DoubleTap::Guard();
  // The balance is already saved and announced when successCallback runs, so the callback sees the
  // reduced count.
  AddItem(type, -num);
  if (successCallback) successCallback();
  Log::Info("家园虚拟货币：{0}消耗数量：{1}", type, num);  // "home currency: ... spent: ..."
  return true;
}

std::string HomeManager::GetHomeItemUrl(std::string_view type) {
  const HomeItemEntity* const row = ConfigManager::Instance().GetHomeItemEntityByID(type);
  return row ? row->icon : "";
}

std::optional<int> HomeManager::GetHeld(std::string_view code) const {
  const GetRewardItem price = ItemManager::AnalysisCode(code);
  if (price.getRewardType == GetRewardType::Item) {
    return ItemManager::Instance().GetItem(ItemManager::GetItemType(price.id));
  }
  // The id is looked up among the home currencies before the kind is tested, so both must agree:
  // an id that is no currency's gives no value even under the HomeItem kind.
  const std::optional<HomeItemType> currency = EnumFromName<HomeItemType>(price.id);
  if (price.getRewardType == GetRewardType::HomeItem && currency) return GetItem(*currency);
  return std::nullopt;
}

bool HomeManager::EntrustLevelCanUp(std::string_view code) const {
  const std::optional<int> held = GetHeld(code);
  // A kind that cannot be held is refused here even at a price of 0, because there is no value to
  // compare.
  return held && *held >= ItemManager::AnalysisCode(code).getCount;
}

bool HomeManager::CanPay(const std::vector<std::string>& codes) const {
  // An empty list counts as payable. Each code is compared with the full holdings by itself.
  return std::ranges::all_of(codes, [this](const std::string& code) { return EntrustLevelCanUp(code); });
}

// Reports no failure to its caller, so CanPay or EntrustLevelCanUp has to be asked first, as
// UpgradeEntrustLevel does.
void HomeManager::CostCurrUpgrade(std::string_view code) {
  const GetRewardItem price = ItemManager::AnalysisCode(code);
  if (price.getRewardType == GetRewardType::Item) {
    ItemManager::Instance().Cost(ItemManager::GetItemType(price.id), price.getCount, CostType::None);
  }
  const std::optional<HomeItemType> currency = EnumFromName<HomeItemType>(price.id);
  if (price.getRewardType == GetRewardType::HomeItem && currency) Cost(*currency, price.getCount);
}

std::string HomeManager::GetUpgradeUrl(std::string_view code) {
  const GetRewardItem price = ItemManager::AnalysisCode(code);
  if (price.getRewardType == GetRewardType::HomeItem) return GetHomeItemUrl(price.id);
  return price.getRewardType == GetRewardType::Item ? ItemManager::GetItemURL(price.id) : "";
}

std::string HomeManager::GetUpgradeLevelShow(std::string_view code) const {
  const std::optional<int> held = GetHeld(code);
  return held ? Format("{0}/{1}", *held, ItemManager::AnalysisCode(code).getCount) : "";
}
