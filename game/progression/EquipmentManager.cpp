/*
 * Keeps the record of the player's armour: which pieces are unlocked, their levels and which are
 * worn. Load takes it from the save or from a first-run outfit, then adds an entry for each table
 * row that has none, so that later lookups by id succeed. The attribute sums pair a worn piece's
 * table row with its entry in the record and read the value for its level through AttributeOf.
 * Loading, unlocking and counting a video save at once. OnCreate registers the manager with
 * ItemManager for Equipment rewards.
 */
#include "game/progression/EquipmentManager.h"

#include "engine/base/DateTime.h"
#include "engine/base/Text.h"
#include "game/core/EngineNotifications.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/progression/ItemManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

constexpr int kBaseHitPoints = 100;

constexpr int kPiecesOfSuit = 4;
constexpr int kSnowmanSeries = 6;
constexpr float kSnowmanRocketBonus = 0.05f;

// A piece's own values, one for each level, in the order of `AttributeprimeType`.
constexpr std::string EquipmentEntity::*kColumnOfAttribute[] = {
    &EquipmentEntity::up_hp_percent,      &EquipmentEntity::up_hp,      &EquipmentEntity::up_attack,
    &EquipmentEntity::up_defense_percent, &EquipmentEntity::up_defense, &EquipmentEntity::up_CriDamage};

// What a piece that is won a second time pays, by its quality.
constexpr std::pair<ItemType, int> kWorth[] = {
    {ItemType::Token, 100}, {ItemType::Token, 600}, {ItemType::Token, 2000}, {ItemType::Diamond, 500}};

const EquipmentEntity* RowOf(std::string_view id) { return ConfigManager::Instance().GetEquipmentEntity(id); }

// Lists worn pieces only and leaves datalist empty: Load creates the entries and marks these four
// as unlocked.
EquipMentDatas FirstRunRecord() {
  using enum BeWearingType;
  EquipMentDatas record;
  record.BeEqulist = {{"1", 头部}, {"101", 上衣}, {"201", 手套}, {"301", 裤子}};
  record.lastWatchAdTime = ToText(DateTime::MinValue());
  return record;
}

// The piece's own value at that level, and the extras that the level has reached: "from level/attribute/value,...".
float AttributeOf(const EquipmentEntity& row, int level, AttributeprimeType attribute) {
  const auto column = static_cast<size_t>(attribute);
  std::vector<std::string_view> byLevel;
  // An attribute without a column leaves byLevel empty, so its value comes from the extras alone.
  // The column table must keep the order of the enum, because the enum's number is the index.
  if (column < std::size(kColumnOfAttribute)) byLevel = SplitViews(row.*kColumnOfAttribute[column], '/');
  float value = level >= 0 && level < std::ssize(byLevel) ? ParseFloat(byLevel[level]) : 0;
  for (const std::string_view extra : SplitViews(row.Extra, ',')) {
    const auto fields = SplitViews(extra, '/');
    // Extras add up on top of the piece's own value. With a column "5/7/9" and the extra "1/0/2",
    // attribute 0 is 5 at level 0 and 7 + 2 = 9 at level 1. An entry without exactly three fields
    // is skipped.
    if (fields.size() == 3 && ParseInt(fields[0]) <= level && ParseInt(fields[1]) == static_cast<int>(attribute)) {
      value += ParseFloat(fields[2]);
    }
  }
  return value;
}

}  // namespace

void EquipmentManager::OnCreate() { ItemManager::Instance().RegisterRewardKind(GetRewardType::Equipment, this); }

void EquipmentManager::Load(std::optional<EquipMentDatas> stored) {
  record = stored ? std::move(*stored) : FirstRunRecord();
  for (const EquipmentEntity& row : ConfigManager::Instance().lstEquipmentEntity) {
    // Saved entries keep their level and state; new ones are made just for rows that the save
    // doesn't know, such as rows added to the table since.
    if (GetData(row.id)) continue;
    // A piece that is worn but has no entry must start unlocked, or the player would wear
    // something he doesn't own. This is what unlocks the first-run outfit.
    const bool worn = std::ranges::find(record.BeEqulist, row.id, &BeEquipData::id) != record.BeEqulist.end();
    record.datalist.push_back({.id = row.id, .isUnlock = worn});
  }
  SaveManager::Instance().Save(*this);
  EngineNotifications::RaiseEquipment();
}

// The pointer leads into record.datalist, so don't keep it across a Load, which replaces and
// extends that list.
const EquipMentData* EquipmentManager::GetData(const std::string& id) const {
  const auto piece = std::ranges::find(record.datalist, id, &EquipMentData::id);
  return piece == record.datalist.end() ? nullptr : &*piece;
}

bool EquipmentManager::CheckEquipmentIsUnlock(const std::string& id) const {
  const EquipMentData* piece = GetData(id);
  return piece && piece->isUnlock;
}

void EquipmentManager::UnlockEquipment(const std::string& id) {
  const auto piece = std::ranges::find(record.datalist, id, &EquipMentData::id);
  if (piece == record.datalist.end()) return;
  piece->isUnlock = true;
  // Set on every call, even for a piece that was unlocked before; the level stays as it is.
  piece->New = true;
  SaveManager::Instance().Save(*this);
  EngineNotifications::RaiseEquipment();
}

std::string EquipmentManager::GetEQName(const std::string& id) {
  const EquipmentEntity* row = RowOf(id);
  return row ? FairyUIManager::Instance().GetLanguageStr(row->equipName) : "";
}

EquipmentQuality EquipmentManager::GetEquimentQuality(const std::string& id) {
  const EquipmentEntity* row = RowOf(id);
  // Without a row the quality is None, which is -1, so a caller that uses it as an index has to
  // handle that first.
  return row ? static_cast<EquipmentQuality>(ParseInt(row->quality)) : EquipmentQuality::None;
}

// Flat points are added to the base first, and the summed percentages then raise the whole. With
// 20 and 10 flat points and 50 percent, (100 + 30) * 1.5 gives 195. Fractions are cut off, for
// each piece's flat points and again at the end.
int EquipmentManager::GetHPShow() const {
  int hitPoints = kBaseHitPoints;
  float percent = 0;
  for (const BeEquipData& worn : record.BeEqulist) {
    const EquipmentEntity* row = RowOf(worn.id);
    const EquipMentData* piece = GetData(worn.id);
    // A worn id that lacks a row or an entry adds nothing instead of stopping the sum.
    if (!row || !piece) continue;
    hitPoints += static_cast<int>(AttributeOf(*row, piece->level, AttributeprimeType::生命力提升));
    percent += AttributeOf(*row, piece->level, AttributeprimeType::生命力百分比提升);
  }
  return static_cast<int>((1 + percent / 100) * static_cast<float>(hitPoints));
}

float EquipmentManager::GetBonusByType(AttributeprimeType type) const {
  float total = 0;
  for (const BeEquipData& worn : record.BeEqulist) {
    const EquipmentEntity* row = RowOf(worn.id);
    const EquipMentData* piece = GetData(worn.id);
    if (row && piece) total += AttributeOf(*row, piece->level, type);
  }
  return total;
}

float EquipmentManager::EquipmentSuitRPGDamageGet() const {
  const auto isSnowmans = [](const BeEquipData& worn) {
    const EquipmentEntity* row = RowOf(worn.id);
    return row && row->Series == kSnowmanSeries;
  };
  // Three pieces of the series give nothing; the fourth gives the whole bonus of 0.05, which is 5
  // percent.
  return std::ranges::count_if(record.BeEqulist, isSnowmans) >= kPiecesOfSuit ? kSnowmanRocketBonus : 0;
}

void EquipmentManager::SaveAdsTime() {
  ++record.adstime;
  SaveManager::Instance().Save(*this);
}

std::string EquipmentManager::GetBundleName(const std::string& id) {
  const EquipmentEntity* row = RowOf(id);
  return row ? row->bundle : "";
}

std::vector<std::string> EquipmentManager::GetBeEquipBundlesName() const {
  std::vector<std::string> bundles;
  for (const BeEquipData& worn : record.BeEqulist) GameUtil::AddDistinct(bundles, GetBundleName(worn.id));
  return bundles;
}

std::vector<std::string> EquipmentManager::GetAllBundlesName() {
  return GameUtil::Distinct(ConfigManager::Instance().lstEquipmentEntity, &EquipmentEntity::bundle);
}

bool EquipmentManager::Grant(const GetRewardItem& reward) {
  UnlockEquipment(reward.id);
  // UnlockEquipment doesn't report an unknown id, so asking again afterwards is what tells success
  // from failure.
  return CheckEquipmentIsUnlock(reward.id);
}

std::optional<RewardConversion> EquipmentManager::ConversionIfOwned(const std::string& id) {
  if (!CheckEquipmentIsUnlock(id)) return std::nullopt;
  // The clamp keeps the index inside kWorth: None, which is -1, pays like quality 0, and numbers
  // above 3 pay like quality 3, 500 diamonds.
  const int quality = std::clamp<int>(static_cast<int>(GetEquimentQuality(id)), 0, std::ssize(kWorth) - 1);
  const auto [currency, amount] = kWorth[quality];
  return RewardConversion{GetEQName(id), currency, amount};
}
