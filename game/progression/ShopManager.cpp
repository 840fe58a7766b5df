/*
 * Keeps the shop's purchase record and answers questions about the rows of the shop table. Changes
 * go into the one ShopData record, which is saved at once; those that alter what is on offer then
 * raise offersChanged, so listeners find the new state already stored. Loading the record and the
 * arrival of the server's time both lead to BeginDayIfNew, which drops what counts for one day
 * only. The lookups are static, read the table through ConfigManager and leave the record alone.
 */
#include "game/progression/ShopManager.h"

#include <algorithm>

#include "game/core/DebugUtil.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/NewShopEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/daily/SevenDayManager.h"
#include "game/ui/WindowTexts.h"

namespace {

// They are told between a price and its goods, which one that fails must not part.
constexpr std::string_view kListeners = "A listener for the shop's offers";

bool Holds(const std::vector<std::string>& ids, const std::string& id) {
  return std::ranges::find(ids, id) != ids.end();
}

// A pack's size isn't a column of its own; it is the count inside its reward code.
int AmountOf(const NewShopEntity* pack) { return ItemManager::AnalysisCode(pack->code).getCount; }

}  // namespace

void ShopManager::OnCreate() { EngineNotifications::GotServerTime.Add(this, &ShopManager::BeginDayIfNew); }

bool ShopManager::HaveRedPoint() { return SevenDayManager::Instance().NeedSignIn(); }

void ShopManager::SaveGPTime() {
  ++record.JoinGP;
  SaveManager::Instance().Save(*this);
}

void ShopManager::SaveDayDisItemAndWeaponID(std::vector<std::string> ids) {
  record.dayDisItemAndWeapon = std::move(ids);
  SaveManager::Instance().Save(*this);
}

void ShopManager::SaveDiamondCount() {
  ++record.FreeAdsDiamond;
  SaveManager::Instance().Save(*this);
  offersChanged.RaiseGuarded(kListeners);
}

bool ShopManager::GetDayBuyShopId(const std::string& id) const { return Holds(record.dayBuyShopId, id); }

bool ShopManager::GetOnceBuyShopId(const std::string& id) const { return Holds(record.onceBuyShopId, id); }

std::vector<const NewShopEntity*> ShopManager::GetShopEntityByType(ShopType category) {
  return ConfigManager::Instance().lstNewShopEntity.FindAll(
      [&](const NewShopEntity& row) { return row.category == NameOf(category); });
}

std::vector<const NewShopEntity*> ShopManager::GetShopEntityByGameItem(GameItemType prop) {
  std::vector<const NewShopEntity*> rows = GetShopEntityByType(ShopType::Prop);
  std::erase_if(rows,
                [&](const NewShopEntity* row) { return ItemManager::AnalysisCode(row->code).id != NameOf(prop); });
  return rows;
}

const NewShopEntity* ShopManager::GetShopEntityByPropLevel(GameItemType prop, int level) {
  for (const NewShopEntity* const row : GetShopEntityByGameItem(prop)) {
    // The first row in table order wins if several have this level.
    if (ItemManager::AnalysisCode(row->code).level == level) return row;
  }
  DebugUtil::LogError("未找到相应的道具等级商品");  // "no goods of that prop and level"
  return nullptr;
}

std::pair<const NewShopEntity*, const NewShopEntity*> ShopManager::GetPacksCovering(ShopType currency, int amount) {
  std::vector<const NewShopEntity*> packs = GetShopEntityByType(currency);
  if (packs.empty()) return {};
  std::ranges::stable_sort(packs, {}, AmountOf);
  const auto largest = packs.end() - 1;
  // The search leaves out the largest pack, so its end is still a valid pack to fall back on. With
  // packs of 100, 500 and 1000, an amount of 300 gives 500 and 1000; an amount of 5000 stops at
  // the largest and gives 1000 twice.
  const auto covering = std::ranges::lower_bound(packs.begin(), largest, amount, {}, AmountOf);
  return {*covering, *std::min(covering + 1, largest)};
}

std::string ShopManager::GetShopIconByShopId(std::string_view id) {
  const NewShopEntity* const row = ConfigManager::Instance().GetNewShopEntityById(id);
  if (!row || row->url.empty()) return {};
  if (!row->shifty) return WindowTexts::GetNewShopImageUrl(row->url);
  const std::vector<std::string> pictures = Split(row->url, '|');
  // A shifty row lists one picture per chapter, separated by "|". With three pictures, chapter 0
  // takes the first and chapter 7 the third, so the index below stays in range.
  const int chapter = std::clamp<int>(CampaignRoute::FarthestChapter(), 1, std::ssize(pictures));
  return WindowTexts::GetNewShopImageUrl(pictures[chapter - 1]);
}

std::string ShopManager::GetItemUrlByCount(std::string_view typeName, int count) {
  const std::optional<ShopType> category = EnumFromName<ShopType>(typeName);
  if (!category) return {};
  const std::vector<const NewShopEntity*> packs = GetShopEntityByType(*category);
  // With packs of 100 and 500, a count of 350 is 250 and 150 away, so the second is chosen.
  const auto nearest =
      std::ranges::min_element(packs, {}, [&](const NewShopEntity* pack) { return std::abs(count - AmountOf(pack)); });
  return nearest == packs.end() ? std::string() : GetShopIconByShopId((*nearest)->id);
}

void ShopManager::Load(std::optional<ShopData> stored) {
  record = stored.value_or(ShopData());
  BeginDayIfNew();
}

void ShopManager::BeginDayIfNew() {
  const DateTime now = TimeMgr::Instance().NowTime();
  if (!TimeMgr::ContrastTwoDateTime(now, record.firstLoginTimeForDay)) return;
  // Moving the stored time up to now is what marks the day as begun. The one-time purchases, the
  // unlock flags and JoinGP are left as they are.
  record.firstLoginTimeForDay = now;
  record.dayBuyShopId.clear();
  record.dayDisItemAndWeapon.clear();
  record.FreeAdsDiamond = 0;
  SaveManager::Instance().Save(*this);
  offersChanged.RaiseGuarded(kListeners);
}

void ShopManager::Set(bool& flag, bool value) {
  // The flag is a reference into the record, so the save below includes it. No event is raised
  // here.
  flag = value;
  SaveManager::Instance().Save(*this);
}

void ShopManager::Remember(std::vector<std::string>& bought, const std::string& id) {
  // An id that is already listed causes neither a save nor an event.
  if (Holds(bought, id)) return;
  bought.push_back(id);
  SaveManager::Instance().Save(*this);
  offersChanged.RaiseGuarded(kListeners);
}
