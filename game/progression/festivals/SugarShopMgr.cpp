/*
 * Keeps count of what was bought in the candy shop, and derives price, stock and order of its rows
 * from that count and the config table. Load gives each table row an entry in the record, and
 * DataOf reads it back for the price and limit questions. CheckRewardTurn only opens the purchase
 * window; AddEntity and ChangeGet are what write a purchase or a claimed suit piece to the record.
 */
#include "game/progression/festivals/SugarShopMgr.h"

#include <algorithm>
#include <tuple>

#include "engine/base/Text.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/data/rows/SugarShopEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/SugarShopBuyTipWindow.h"
#include "game/ui/records/SugarShopBuyTipWindowItem.h"

namespace {

constexpr int kUnlimited = -1;

// SortedRows sorts by the order of these values, so moving one moves its shelf in the shop.
enum class Shelf { OpenSuit, Goods, ClaimedSuit };

bool IsOwned(const SugarShopEntity& row) {
  const EquipmentManager& armour = EquipmentManager::Instance();
  // The suit row counts as owned only when every piece is unlocked; the claim of a single piece is
  // kept in `Get` instead.
  if (row.RewardType) {
    return std::ranges::all_of(armour.GetSuitList(SugarShopMgr::kSuitPiece),
                               [&](const EquipmentEntity* piece) { return armour.CheckEquipmentIsUnlock(piece->id); });
  }
  const GetRewardItem goods = ItemManager::AnalysisCode(row.rewardCode);
  if (goods.getRewardType == GetRewardType::Equipment) return armour.CheckEquipmentIsUnlock(goods.id);
  // Goods that are neither equipment nor a weapon never count as owned, so only their limit can
  // end the sale.
  return goods.getRewardType == GetRewardType::Weapon && WeaponManager::Instance().CheckWeaponUnlock(goods.id);
}

}  // namespace

void SugarShopMgr::Load(std::optional<SugarShopDatas> stored) {
  record = stored.value_or(SugarShopDatas());
  std::vector<SugarShopData>& list = record.sugarDataslist;
  const size_t known = list.size();
  for (const SugarShopEntity& row : ConfigManager::Instance().lstSugarShopEntity.GetList()) {
    if (std::ranges::count(list, row.id, &SugarShopData::id) == 0) list.push_back({.id = row.id});
  }
  if (list.size() > known) SaveManager::Instance().Save(*this);
}

std::vector<const SugarShopEntity*> SugarShopMgr::SortedRows() const {
  std::vector<const SugarShopEntity*> rows;
  for (const SugarShopEntity& row : ConfigManager::Instance().lstSugarShopEntity.GetList()) rows.push_back(&row);
  std::ranges::sort(rows, {}, [this](const SugarShopEntity* row) {
    const Shelf shelf = !row->RewardType                     ? Shelf::Goods
                        : CheckGet(row->id) || IsOwned(*row) ? Shelf::ClaimedSuit
                                                             : Shelf::OpenSuit;
    // False sorts before true, so rows on sale lead their shelf. Ids are compared as numbers,
    // which puts 2 before 10.
    return std::tuple(shelf, !IsOnSale(*row), ParseInt(row->id));
  });
  return rows;
}

std::string SugarShopMgr::GetTitleDesc(const SugarShopEntity& row) {
  return Format(FairyUIManager::Instance().GetLanguageStr(row.title),
                ItemManager::AnalysisCode(row.rewardCode).getCount);
}

int SugarShopMgr::GetDataPrice(const SugarShopEntity& row) const {
  if (!row.PriceAdd) return ParseInt(row.getPrice);
  const std::vector<std::string> prices = Split(row.getPrice, '|');
  // With "10|20|30" the first purchase costs 10 and the third 30; the cap on the index keeps 30
  // for later ones.
  return ParseInt(prices.at(std::min<size_t>(DataOf(row.id).Gettime, prices.size() - 1)));
}

int SugarShopMgr::GetLastTime(const SugarShopEntity& row) const { return row.getTime - DataOf(row.id).Gettime; }

bool SugarShopMgr::CheckStoreDataHaveTime(const SugarShopEntity& row) const {
  // A row without a limit needs its own test: after 2 purchases GetLastTime gives -1 - 2 = -3.
  return row.getTime == kUnlimited || GetLastTime(row) > 0;
}

bool SugarShopMgr::IsOnSale(const SugarShopEntity& row) const { return CheckStoreDataHaveTime(row) && !IsOwned(row); }

void SugarShopMgr::CheckRewardTurn(const SugarShopEntity& row) {
  FairyUIManager::Instance().ShowPanelNew(PanelName::SugarShopBuyTipWindow,
                                          std::make_shared<SugarShopBuyTipWindowItem>(row));
}

// Only counts: the limit isn't tested here, and an id without an entry changes nothing.
void SugarShopMgr::AddEntity(std::string_view id) {
  for (SugarShopData& data : record.sugarDataslist) {
    if (data.id == id) ++data.Gettime;
  }
  SaveManager::Instance().Save(*this);
}

void SugarShopMgr::ChangeGet(std::string_view id) {
  for (SugarShopData& data : record.sugarDataslist) {
    if (data.id == id) data.Get = true;
  }
  SaveManager::Instance().Save(*this);
}

SugarShopData SugarShopMgr::DataOf(std::string_view id) const {
  const auto found = std::ranges::find(record.sugarDataslist, id, &SugarShopData::id);
  // An id without an entry reads as never bought and not claimed.
  return found != record.sugarDataslist.end() ? *found : SugarShopData();
}
