#include "game/progression/ShopManager.h"

#include <algorithm>

#include "game/core/TimeMgr.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/progression/ItemManager.h"

namespace {

bool Holds(const std::vector<std::string>& ids, const std::string& id) {
  return std::ranges::find(ids, id) != ids.end();
}

int AmountOf(const NewShopEntity* pack) { return ItemManager::AnalysisCode(pack->code).getCount; }

}  // namespace

void ShopManager::SetAdsUnlock(bool unlocked) {
  record.adsUnlock = unlocked;
  SaveManager::Instance().Save(*this);
}

void ShopManager::SaveDiamondCount() {
  ++record.FreeAdsDiamond;
  SaveManager::Instance().Save(*this);
}

bool ShopManager::GetDayBuyShopId(const std::string& id) const { return Holds(record.dayBuyShopId, id); }

bool ShopManager::GetOnceBuyShopId(const std::string& id) const { return Holds(record.onceBuyShopId, id); }

std::vector<const NewShopEntity*> ShopManager::GetShopEntityByType(ShopType category) {
  return ConfigManager::Instance().lstNewShopEntity.FindAll(
      [&](const NewShopEntity& row) { return row.category == NameOf(category); });
}

std::pair<const NewShopEntity*, const NewShopEntity*> ShopManager::GetPacksCovering(ShopType currency, int amount) {
  std::vector<const NewShopEntity*> packs = GetShopEntityByType(currency);
  if (packs.empty()) return {};
  std::ranges::stable_sort(packs, {}, AmountOf);
  const auto largest = packs.end() - 1;
  const auto covering = std::ranges::lower_bound(packs.begin(), largest, amount, {}, AmountOf);
  return {*covering, *std::min(covering + 1, largest)};
}

void ShopManager::Load(std::optional<ShopData> stored) {
  record = stored.value_or(ShopData());
  const DateTime now = TimeMgr::Instance().NowTime();
  if (stored && !TimeMgr::ContrastTwoDateTime(now, record.firstLoginTimeForDay)) return;

  record.firstLoginTimeForDay = now;
  record.dayBuyShopId.clear();
  record.dayDisItemAndWeapon.clear();
  record.FreeAdsDiamond = 0;
  SaveManager::Instance().Save(*this);
}

void ShopManager::Remember(std::vector<std::string>& bought, const std::string& id) {
  if (Holds(bought, id)) return;
  bought.push_back(id);
  SaveManager::Instance().Save(*this);
}
