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

// The numbers by which the table's `Extra` column names attributes.
enum class Attribute { HitPointPercent, HitPoints };

// What a piece that is won a second time pays, by its quality.
constexpr std::pair<ItemType, int> kWorth[] = {
    {ItemType::Token, 100}, {ItemType::Token, 600}, {ItemType::Token, 2000}, {ItemType::Diamond, 500}};

const EquipmentEntity* RowOf(std::string_view id) { return ConfigManager::Instance().GetEquipmentEntity(id); }

EquipMentDatas FirstRunRecord() {
  using enum BeWearingType;
  EquipMentDatas record;
  record.BeEqulist = {{"1", 头部}, {"101", 上衣}, {"201", 手套}, {"301", 裤子}};
  record.lastWatchAdTime = ToText(DateTime::MinValue());
  return record;
}

// The piece's own value at that level, and the extras that the level has reached: "from level/attribute/value,...".
float AttributeOf(const EquipmentEntity& row, int level, Attribute attribute) {
  const auto byLevel = SplitViews(attribute == Attribute::HitPoints ? row.up_hp : row.up_hp_percent, '/');
  float value = level >= 0 && level < std::ssize(byLevel) ? ParseFloat(byLevel[level]) : 0;
  for (const std::string_view extra : SplitViews(row.Extra, ',')) {
    const auto fields = SplitViews(extra, '/');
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
    if (GetData(row.id)) continue;
    const bool worn = std::ranges::find(record.BeEqulist, row.id, &BeEquipData::id) != record.BeEqulist.end();
    record.datalist.push_back({.id = row.id, .isUnlock = worn});
  }
  SaveManager::Instance().Save(*this);
  EngineNotifications::RaiseEquipment();
}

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
  return row ? static_cast<EquipmentQuality>(ParseInt(row->quality)) : EquipmentQuality::None;
}

int EquipmentManager::GetHPShow() const {
  int hitPoints = kBaseHitPoints;
  float percent = 0;
  for (const BeEquipData& worn : record.BeEqulist) {
    const EquipmentEntity* row = RowOf(worn.id);
    const EquipMentData* piece = GetData(worn.id);
    if (!row || !piece) continue;
    hitPoints += static_cast<int>(AttributeOf(*row, piece->level, Attribute::HitPoints));
    percent += AttributeOf(*row, piece->level, Attribute::HitPointPercent);
  }
  return static_cast<int>((1 + percent / 100) * static_cast<float>(hitPoints));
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
  return CheckEquipmentIsUnlock(reward.id);
}

std::optional<RewardConversion> EquipmentManager::ConversionIfOwned(const std::string& id) {
  if (!CheckEquipmentIsUnlock(id)) return std::nullopt;
  const int quality = std::clamp<int>(static_cast<int>(GetEquimentQuality(id)), 0, std::ssize(kWorth) - 1);
  const auto [currency, amount] = kWorth[quality];
  return RewardConversion{GetEQName(id), currency, amount};
}
