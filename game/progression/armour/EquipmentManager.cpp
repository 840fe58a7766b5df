/*
 * Keeps the player's armour record: what is owned, new, worn and at which level. Load completes
 * and repairs the record against the equipment table, and the other methods then find pieces in it
 * by id and leave it as it is when an id has no entry. Putting on a piece runs from SetChange
 * through SetWear, which picks the slot, to PutOn, which writes it. Changes to ownership, wear or
 * level end in SaveAndTell, while those that only touch the New mark are saved without a
 * notification.
 */
#include "game/progression/armour/EquipmentManager.h"

#include <algorithm>

#include "engine/base/DateTime.h"
#include "engine/base/Text.h"
#include "game/core/notifications/ChangeEquipAnimatonCallback.h"
#include "game/core/notifications/ChangeXGQCallback.h"
#include "game/core/notifications/EquipChanged.h"
#include "game/core/notifications/EquipmentCallback.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/progression/ItemManager.h"

namespace {

// What a piece that is won a second time pays, by its quality.
constexpr std::pair<ItemType, int> kWorth[] = {
    {ItemType::Token, 100}, {ItemType::Token, 600}, {ItemType::Token, 2000}, {ItemType::Diamond, 500}};

// The slot of each piece is the number of pieces already in the list: "1" gets 0, the head, and
// "301" gets 3, the trousers. So kDefaultPieces must keep the order of BeWearingType.
std::vector<BeEquipData> DefaultSuit() {
  std::vector<BeEquipData> worn;
  for (const std::string_view id : EquipmentManager::kDefaultPieces) {
    worn.push_back({std::string(id), static_cast<BeWearingType>(worn.size())});
  }
  return worn;
}

// Entry number `level` is the price of going from that level to the next: of "100/200/300", level
// 1 pays 200. A level outside the list costs 0.
int PriceAt(std::string_view prices, int level) {
  const std::vector<std::string_view> byLevel = SplitViews(prices, '/');
  return level >= 0 && level < std::ssize(byLevel) ? ParseInt(byLevel[level]) : 0;
}

}  // namespace

void EquipmentManager::OnCreate() { ItemManager::Instance().RegisterRewardKind(GetRewardType::Equipment, this); }

void EquipmentManager::Load(std::optional<EquipMentDatas> stored) {
  record = stored ? std::move(*stored) : EquipMentDatas();
  if (!stored) {
    // Has to come before the loop over the table, which counts a piece without an entry as owned
    // if it is worn. That is how a new player comes to own the four default pieces.
    record.BeEqulist = DefaultSuit();
    record.lastWatchAdTime = ToText(DateTime::MinValue());
  }
  // Adds entries only for rows that the record lacks, so a table that has grown since the last
  // save is taken in here, and what was saved about other pieces stays.
  for (const EquipmentEntity& row : ConfigManager::Instance().lstEquipmentEntity) {
    if (!GetData(row.id)) record.datalist.push_back({.id = row.id, .isUnlock = IsWorn(row.id)});
  }
  // A table with fewer prices than before lowers the level to the new maximum. A negative level
  // must not remain either, since PriceAt would ask 0 for its upgrade.
  for (EquipMentData& piece : record.datalist) piece.level = std::clamp(piece.level, 0, GetMaxLevel(piece.id));
  for (int* const draws : {&record.SpecialGetTreasureTime, &record.NormalGetTreasureTime, &record.specialSpinTime}) {
    *draws = std::max(*draws, 0);  // a damaged one would be a place before the presets
  }
  boxes.InitTime();
  SaveAndTell();
}

// Saves before it notifies, so listeners run when the change has already been handed to the
// SaveManager.
void EquipmentManager::SaveAndTell() {
  SaveManager::Instance().Save(*this);
  EngineNotifications::RaiseEquipment();
}

// ---- Owning

const EquipMentData* EquipmentManager::GetData(const std::string& id) const {
  // The pointer leads into the vector itself and is valid only until datalist grows or is
  // replaced, as in Load. Don't keep it.
  const auto piece = std::ranges::find(record.datalist, id, &EquipMentData::id);
  return piece == record.datalist.end() ? nullptr : &*piece;
}

// The cast is sound because this method isn't const, so the record behind the pointer may be
// changed.
EquipMentData* EquipmentManager::FindData(const std::string& id) { return const_cast<EquipMentData*>(GetData(id)); }

bool EquipmentManager::CheckEquipmentIsUnlock(const std::string& id) const {
  const EquipMentData* const piece = GetData(id);
  return piece && piece->isUnlock;
}

void EquipmentManager::UnlockEquipment(const std::string& id) {
  EquipMentData* const piece = FindData(id);
  if (!piece) return;
  piece->isUnlock = true;
  // Set for a piece that was already owned as well, so unlocking it again marks it as new again.
  piece->New = true;
  SaveAndTell();
}

void EquipmentManager::UnlcokTolvane() {
  for (const EquipmentEntity& row : ConfigManager::Instance().lstEquipmentEntity) {
    // Each matching piece goes through UnlockEquipment, and so saves and notifies on its own.
    if (GetSeriesType(row.id) == SeriesType::Tolvane) UnlockEquipment(row.id);
  }
}

bool EquipmentManager::Grant(const GetRewardItem& reward) {
  UnlockEquipment(reward.id);
  // Asks the record instead of returning true, because UnlockEquipment silently does nothing for
  // an id without an entry. The result is then false.
  return CheckEquipmentIsUnlock(reward.id);
}

std::optional<RewardConversion> EquipmentManager::ConversionIfOwned(const std::string& id) {
  // Only meaningful before Grant: afterwards the piece is owned, and every call would offer the
  // conversion.
  if (!CheckEquipmentIsUnlock(id)) return std::nullopt;
  const auto [currency, amount] = GetDuihuanUrl(GetEquimentQuality(id));
  return RewardConversion{GetEQName(id), currency, amount};
}

std::pair<ItemType, int> EquipmentManager::GetDuihuanUrl(EquipmentQuality quality) {
  // None is -1 and becomes a huge index, so the one comparison turns away both it and qualities
  // beyond the table. Legendary is 3 and pays 500 diamonds.
  const auto index = static_cast<size_t>(quality);
  return index < std::size(kWorth) ? kWorth[index] : std::pair(ItemType::None, 0);
}

bool EquipmentManager::HaveLengue() const {
  return std::ranges::any_of(record.datalist, [](const EquipMentData& piece) {
    return piece.isUnlock && GetEquimentQuality(piece.id) == EquipmentQuality::传说;
  });
}

bool EquipmentManager::TheEquipmentISNew(const std::string& id) const {
  const EquipMentData* const piece = GetData(id);
  return piece && piece->New;
}

bool EquipmentManager::ReturnEquimentHaveNew(EquimentType type) const {
  return std::ranges::any_of(record.datalist, [type](const EquipMentData& piece) {
    return piece.isUnlock && piece.New && GetEquimentType(piece.id) == type;
  });
}

void EquipmentManager::SetEquipmetNewIsFalse(const std::string& id) {
  // Raises no notification, so whoever shows the mark has to refresh it himself.
  if (EquipMentData* const piece = FindData(id)) piece->New = false;
  SaveManager::Instance().Save(*this);
}

void EquipmentManager::MarkOwned(EquimentType type, bool isNew) {
  for (EquipMentData& piece : record.datalist) {
    // Pieces that aren't owned keep their mark, whichever way the others are set.
    if (piece.isUnlock && GetEquimentType(piece.id) == type) piece.New = isNew;
  }
  SaveManager::Instance().Save(*this);
}

// ---- Wearing

void EquipmentManager::SetChange(const std::string& id) {
  // None comes back for a modifier when both slots are taken, but also for a drone or an id
  // without a type. The second branch therefore asks again for a modifier, and the rest are
  // ignored.
  const BeWearingType slot = SetWear(GetEquimentType(id));
  if (slot != BeWearingType::None) {
    PutOn(id, slot);
    if (!IsModifier(id)) EngineNotifications::RaiseEquipChanged();
  } else if (IsModifier(id)) {
    // Set before the notification, so that a listener can read which modifier is waiting.
    // ChangeXiugaiqi can then put it into the slot that is chosen.
    SelectItemID = ParseInt(id);
    SetEquipmetNewIsFalse(id);
    EngineNotifications::RaiseChangeXGQ();
  }
}

void EquipmentManager::ChangeXiugaiqi(const std::string& id, BeWearingType slot) {
  // Only the slot is checked here, so the caller must see to it that the id is a modifier's.
  if (slot == BeWearingType::修改器1 || slot == BeWearingType::修改器2) PutOn(id, slot);
}

void EquipmentManager::PutOn(const std::string& id, BeWearingType slot) {
  // Replaces the entry of a slot instead of adding a second one, because WornIn reads only the
  // first that it finds.
  const auto worn = std::ranges::find(record.BeEqulist, slot, &BeEquipData::Type);
  if (worn == record.BeEqulist.end()) {
    record.BeEqulist.push_back({id, slot});
  } else {
    worn->id = id;
  }
  // Cleared before SaveAndTell, so that one save covers both the wear and the mark.
  if (EquipMentData* const piece = FindData(id)) piece->New = false;
  SaveAndTell();
  EngineNotifications::RaiseChangeEquipAction(static_cast<int>(slot));
}

BeWearingType EquipmentManager::SetWear(EquimentType type) const {
  // Both enums number the four clothes 0 to 3 and begin with None at -1, so the number carries
  // over, and an unknown type yields no slot. Clothes get their slot even when it is taken,
  // modifiers only a free one.
  if (type < EquimentType::修改器) return static_cast<BeWearingType>(type);
  if (type == EquimentType::修改器) {
    for (const BeWearingType slot : {BeWearingType::修改器1, BeWearingType::修改器2}) {
      if (WornIn(slot).empty()) return slot;
    }
  }
  return BeWearingType::None;
}

std::string EquipmentManager::WornIn(BeWearingType slot) const {
  const auto worn = std::ranges::find(record.BeEqulist, slot, &BeEquipData::Type);
  return worn == record.BeEqulist.end() ? std::string() : worn->id;
}

bool EquipmentManager::IsWorn(const std::string& id) const {
  return std::ranges::count(record.BeEqulist, id, &BeEquipData::id) > 0;
}

std::vector<std::string> EquipmentManager::WornIds() const {
  std::vector<std::string> ids;
  for (const BeEquipData& worn : record.BeEqulist) ids.push_back(worn.id);
  return ids;
}

EquipmentList EquipmentManager::GetCurEquipmentEntityList() const {
  EquipmentList rows;
  for (const BeEquipData& worn : record.BeEqulist) {
    const EquipmentEntity* const row = GetEntity(worn.id);
    if (row && std::ranges::count(rows, row) == 0) rows.push_back(row);
  }
  return rows;
}

std::string EquipmentManager::GetCurEquipments() const { return Join(WornIds(), "*"); }

std::vector<EquipMentData> EquipmentManager::GetTypeOfEqipmentList(EquimentType type) const {
  std::vector<EquipMentData> pieces;
  std::ranges::copy_if(record.datalist, std::back_inserter(pieces), [&](const EquipMentData& piece) {
    return GetEquimentType(piece.id) == type && !IsWorn(piece.id);
  });
  // Descending over the whole tuple, so an owned normal piece stands before a legendary one that
  // isn't owned. Equal pieces keep the order of the record.
  std::ranges::stable_sort(pieces, std::greater(), [this](const EquipMentData& piece) {
    return std::tuple(piece.isUnlock, GetEquimentQuality(piece.id), GetEquipFightPower(piece.id));
  });
  return pieces;
}

// ---- Levels

int EquipmentManager::GetMaxLevel(const std::string& id) {
  const EquipmentEntity* const row = GetEntity(id);
  // There is one token price for each step, so "100/200/300" allows levels 0 to 3. The diamond
  // prices have no say in this.
  return row ? static_cast<int>(SplitViews(row->cost_token, '/').size()) : 0;
}

int EquipmentManager::GetDataLevel(const std::string& id) const {
  const EquipMentData* const piece = GetData(id);
  return piece ? piece->level : 0;
}

EquipPrice EquipmentManager::GetUpgradePrice(const std::string& id) const {
  if (IsMaxLevel(id)) return {};
  // Can't be null here: without a row the highest level is 0, which every level reaches since Load
  // has clamped them, and the line above has returned.
  const EquipmentEntity& row = *GetEntity(id);
  return {PriceAt(row.cost_Diamond, GetDataLevel(id)), PriceAt(row.cost_token, GetDataLevel(id))};
}

void EquipmentManager::UpgradeEquipment(const std::string& id) {
  EquipMentData* const piece = FindData(id);
  // At the highest level nothing is changed, saved or announced, so a caller should ask IsMaxLevel
  // before he takes the payment.
  if (!piece || IsMaxLevel(id)) return;
  ++piece->level;
  SaveAndTell();
}

// ---- For developers

void EquipmentManager::MaxEqument() {
  for (EquipMentData& piece : record.datalist) {
    if (IsWorn(piece.id)) piece.level = GetMaxLevel(piece.id);
  }
  SaveAndTell();
}

void EquipmentManager::UnlockAllEquiment() {
  // Leaves New alone, unlike UnlockEquipment, and saves once for all pieces.
  for (EquipMentData& piece : record.datalist) piece.isUnlock = true;
  SaveAndTell();
}

void EquipmentManager::SetReBeEquipmentList() {
  // The default suit has no modifiers, so both of their slots become free. Ownership and levels
  // stay.
  record.BeEqulist = DefaultSuit();
  SaveAndTell();
}
