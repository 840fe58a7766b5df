/*
 * Holds the stock of props as a list of kinds, each with a list of levels and counts, plus one
 * chosen level per kind. Gifts, rewards and spending all end in AddItem by kind and level, which
 * changes the count and saves; Cost checks the stock before it goes there. Load cleans the stored
 * list, and gives the first-run gift when nothing was stored. Reward codes reach Grant, for which
 * OnCreate registers the manager with ItemManager.
 */
#include "game/progression/GameItemManager.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "game/core/GameController.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/GameItemEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/sdk/GameEvents.h"

namespace {

constexpr std::string_view kFirstRunGift = "Prop_Gps_1_5";

// Returns a pointer to a member, so the getter and the setter share one mapping. Gps has no case
// of its own and uses the default; a new kind needs its own field and case, or it would share
// gpsLevel.
int GameItemData::*ChosenLevel(GameItemType type) {
  switch (type) {
    case GameItemType::Bullet: return &GameItemData::bulletLevel;
    case GameItemType::Shield: return &GameItemData::shieldLevel;
    default: return &GameItemData::gpsLevel;
  }
}

// Levels 0 to 4 pass, and so does a count of 0, since a used-up level stays in the list.
bool IsDamaged(const GamelevelItem& held) {
  return held.count < 0 || held.level < 0 || held.level > GamelevelItem::kHighestLevel;
}

}  // namespace

void GameItemManager::OnCreate() { ItemManager::Instance().RegisterRewardKind(GetRewardType::Prop, this); }

void GameItemManager::AddItem(GameItemType type, int level, int count) {
  std::vector<GamelevelItem>& levels = FindOrAdd(type).items;
  const auto held = std::ranges::find(levels, level, &GamelevelItem::level);
  if (held == levels.end()) {
    levels.push_back({level, count});
  } else {
    // Added as double, because the sum of two large ints could overflow an int.
    held->count = ToInt(static_cast<double>(held->count) + count);
  }
  if (GameController::Instance().useFirebaseLog) GameEvents::sendEarnVirtualCurrency(NameOf(type), count);
  SaveManager::Instance().Save(*this);
}

void GameItemManager::AddItem(std::string_view code) {
  const std::optional<GetRewardItem> reward = RewardCode::Parse(code);
  if (!reward || !Grant(*reward)) Log::Error("\"{0}\" is no prop code", code);
}

void GameItemManager::Cost(GameItemType type, int level, int count, const Callback& success, const Callback& failure) {
  // A count equal to the stock is still paid, and the level then stays with 0. On failure nothing
  // is changed or saved.
  if (GetCountByLevel(type, level) < count) {
    if (failure) failure();
    return;
  }
  AddItem(type, level, -count);
  if (success) success();
}

int GameItemManager::GetCountByLevel(GameItemType type, int level) const {
  const GameItem* const item = Find(type);
  if (!item) return 0;
  const auto held = std::ranges::find(item->items, level, &GamelevelItem::level);
  return held == item->items.end() ? 0 : held->count;
}

int GameItemManager::getTypeMaxLevel(GameItemType type) const {
  const GameItem* const item = Find(type);
  // Levels stand in the order in which they were first held, so the highest has to be searched
  // for. With levels 2 and 1 held and level 2 used up, the answer is still 2.
  return item && !item->items.empty() ? std::ranges::max(item->items, {}, &GamelevelItem::level).level : 0;
}

int GameItemManager::GameItemCurLevel(GameItemType type) const { return record.*ChosenLevel(type); }

void GameItemManager::SetGameItemCurLevel(GameItemType type, int level) {
  record.*ChosenLevel(type) = level;
  SaveManager::Instance().Save(*this);
}

std::string GameItemManager::GetGameItemUrl(std::string_view typeName) {
  const GameItemEntity* const row = ConfigManager::Instance().lstGameItemEntity.First(typeName);
  if (!row) {
    Log::ErrorOnce("没有底图");  // "no picture"
    return {};
  }
  return row->rewardIcon;
}

bool GameItemManager::Grant(const GetRewardItem& reward) {
  const std::optional<GameItemType> type = EnumFromName<GameItemType>(reward.id);
  // Both tests come before any change, so that false means an untouched stock.
  if (reward.getRewardType != GetRewardType::Prop || !type) return false;
  AddItem(*type, reward.level, reward.getCount);
  return true;
}

void GameItemManager::Load(std::optional<GameItemData> stored) {
  record = stored.value_or(GameItemData());
  // The list is taken out and rebuilt: damaged levels are dropped, and of two entries for one kind
  // the first stays, since Find looks up the first match.
  for (GameItem& item : std::exchange(record.Items, {})) {
    std::erase_if(item.items, IsDamaged);
    if (!Find(item.type)) record.Items.push_back(std::move(item));
  }
  if (!stored) AddItem(kFirstRunGift);
  for (const GameItemEntity& row : ConfigManager::Instance().lstGameItemEntity) {
    // Gives the table's kinds an entry without levels, so HaveGameItem remains false for them
    // until something is added.
    if (const std::optional<GameItemType> type = EnumFromName<GameItemType>(row.id)) FindOrAdd(*type);
  }
  SaveManager::Instance().Save(*this);
}

const GameItem* GameItemManager::Find(GameItemType type) const {
  const auto found = std::ranges::find(record.Items, type, &GameItem::type);
  return found == record.Items.end() ? nullptr : &*found;
}

// The reference leads into record.Items, and adding another kind may move the elements, so use it
// before the next call.
GameItem& GameItemManager::FindOrAdd(GameItemType type) {
  const auto found = std::ranges::find(record.Items, type, &GameItem::type);
  return found == record.Items.end() ? record.Items.emplace_back(GameItem{type, {}}) : *found;
}
