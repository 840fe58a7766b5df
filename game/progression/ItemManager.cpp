/*
 * Holds the player's counts of currencies and other items, and is where they are earned and spent.
 * Cost and CostTwo check the balance, then pay through AddItem, which applies the cap, stores the
 * result through SetItem and reports the gain or counts the spending for tasks. SetItem saves and
 * then tells listeners. Load must run first, because it creates the entries, and SetItem ignores a
 * type that has none.
 */
#include "game/progression/ItemManager.h"

#include <algorithm>
#include <limits>

#include "engine/ui/stage/DoubleTap.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameController.h"
#include "game/core/notifications/ItemChanged.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/ItemEntity.h"
#include "game/progression/RewardCode.h"
#include "game/progression/ShopManager.h"
#include "game/progression/TaskMgr.h"
#include "game/sdk/GameEvents.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/LackItemWindow.h"
#include "game/ui/records/LackItemBase.h"

namespace {

// Works on a constant list too.
auto* EntryOf(auto& entries, std::string_view id) {
  const auto found = std::ranges::find(entries, id, &ItemData::id);
  return found == entries.end() ? nullptr : &*found;
}

int CapOf(ItemType type) {
  const ItemEntity* const row = ConfigManager::Instance().GetItemEntityById(NameOf(type));
  // An item without a table row is uncapped. Stamina obeys the lower of its row's cap and
  // Max_Power.
  const int cap = row ? row->maxCount : std::numeric_limits<int>::max();
  return type == ItemType::Power ? std::min(cap, ConstsHelper::Max_Power) : cap;
}

bool IsMoney(ItemType type) { return type == ItemType::Diamond || type == ItemType::Coin; }

void ReportGain(ItemType type, int amount) {
  if (GameController::Instance().useFirebaseLog) GameEvents::sendEarnVirtualCurrency(NameOf(type), amount);
  if (IsMoney(type)) QZSDKManager::Instance().GainLogNew(type, amount);
}

void CountSpendForTasks(ItemType type, int amount) {
  if (type == ItemType::Power) TaskMgr::Instance().RegisterTask(TaskType::消耗体力, amount);
  if (type == ItemType::Coin) TaskMgr::Instance().RegisterTask(TaskType::花费钞票, amount);
}

void ReportUse(ItemType type, int amount, CostType reason) {
  if (IsMoney(type)) QZSDKManager::Instance().UseLogNew(type, amount, reason);
}

void Run(const ItemManager::Callback& callback) {
  if (callback) callback();
}

}  // namespace

int ItemManager::GetItem(ItemType type) const {
  const ItemData* const entry = EntryOf(record.lstItemData, NameOf(type));
  // An item without an entry gives -1 rather than 0, so CanAfford refuses it even at a price of 0.
  return entry ? entry->count : -1;
}

// Stores the amount as given; the limits are applied in AddItem, so a direct caller must keep to
// them himself.
void ItemManager::SetItem(ItemType type, int amount) {
  ItemData* const entry = EntryOf(record.lstItemData, NameOf(type));
  if (!entry) return;
  entry->count = amount;
  SaveManager::Instance().Save(*this);
  // A display that fails must not end a purchase between its price and its goods.
  Guarded("A listener for changed items", [&] { EngineNotifications::RaiseItemyChanged(type, amount); });
}

void ItemManager::AddItem(ItemType type, int amount, Popup popup) {
  const int waiting = type == ItemType::Power ? record.staminaWaiting : 0;
  // Stamina that waits beyond the cap joins each change. With a cap of 60 and 55 held, a gain of
  // 10 makes 65: 60 are stored and 5 wait. Spending 20 then gives 60 - 20 + 5 = 45, with none
  // waiting. The sum is made in double so that it can't overflow an int.
  const int total = ToInt(static_cast<double>(GetItem(type)) + amount + waiting);
  const int count = Clamp(total, 0, CapOf(type));
  if (type == ItemType::Power) record.staminaWaiting = std::max(total - count, 0);
  SetItem(type, count);
  // Shows the amount that was won, even if the cap kept part of it out of the count.
  if (popup == Popup::Yes) ShowRewards({RewardCode::OfItem(type, amount)});
  if (amount > 0) {
    ReportGain(type, amount);
  } else {
    // The amount is zero or negative here, and the tasks count it as a positive number.
    CountSpendForTasks(type, -amount);
  }
}

bool ItemManager::CanAfford(ItemType type, int price) const { return GetItem(type) >= price; }

bool ItemManager::Cost(ItemType type, int num, const Callback& success, const Callback& failure, CostType reason) {
  if (!CanAfford(type, num)) {
    Run(failure);
    return false;
  }
  ui::DoubleTap::Guard();
  // The price is taken and saved before the success callback hands over the goods, so that
  // callback already sees the new balance.
  AddItem(type, -num);
  Run(success);
  // A free purchase succeeds and runs its callback, but leaves no entry in the use log.
  if (num > 0) ReportUse(type, num, reason);
  return true;
}

bool ItemManager::CostTwo(ItemType type1, ItemType type2, int num1, int num2, CostType reason, const Callback& success,
                          const Callback& failure) {
  // Two prices in the same currency must be covered together: with 100 held, 60 and 50 would each
  // pass alone, but their sum of 110 doesn't.
  const bool affordable = type1 == type2 ? CanAfford(type1, ToInt(static_cast<double>(num1) + num2))
                                         : CanAfford(type1, num1) && CanAfford(type2, num2);
  if (!affordable) {
    Run(failure);
    return false;
  }
  ui::DoubleTap::Guard();
  // Both prices were checked above, before either is taken, so a refusal never leaves one of them
  // paid.
  AddItem(type1, -num1);
  AddItem(type2, -num2);
  Run(success);
  if (num1 > 0 && num2 > 0) {
    ReportUse(type1, num1, reason);
    ReportUse(type2, num2, reason);
  }
  return true;
}

void ItemManager::ShowLackItem(int price, ItemType type, Callback yesCallback) {
  const auto lack = std::make_shared<LackItemBase>();
  lack->type = type;
  // The shortfall, not the price: with 120 held and a price of 500 it is 380, and the packs below
  // are chosen to cover that.
  lack->value = price - GetItem(type);
  lack->yesCallback = std::move(yesCallback);
  if (IsMoney(type)) {
    const ShopType category = type == ItemType::Coin ? ShopType::Coin : ShopType::Diamond;
    std::tie(lack->littleEntity, lack->MoreEntity) = ShopManager::GetPacksCovering(category, lack->value);
  }
  FairyUIManager::Instance().ShowPanelNew(PanelName::LackItemWindow, lack);
}

void ItemManager::Load(std::optional<ItemDatas> stored) {
  std::vector<ItemData>& entries = record.lstItemData;
  const auto addIfNew = [&](const ItemData& entry) {
    // The first entry for an id wins, and a negative count becomes 0.
    if (!EntryOf(entries, entry.id)) entries.push_back({entry.id, std::max(entry.count, 0)});
  };
  entries.clear();
  // Saved entries go in before the table's rows, so initCount serves just the items that the save
  // doesn't know. The other way round, each load would reset the player's counts.
  if (stored) std::ranges::for_each(stored->lstItemData, addIfNew);
  for (const ItemEntity& row : ConfigManager::Instance().lstItemEntity) addIfNew({row.id, row.initCount});
  SaveManager::Instance().Save(*this);
}
