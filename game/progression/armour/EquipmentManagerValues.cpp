/*
 * Works out what armour is worth from its table rows, the saved levels and the list of worn
 * pieces. A piece's own columns and the extras its level has reached become attribute lines, which
 * `GetAllList` joins and `GetBonusByType` sums over all worn pieces; hit points, defence, attack
 * and the token bonus rest on that sum. Fight power takes another path, through the row's capacity
 * and the level. The second half sorts pieces into suits by `Series`. Nothing is kept between
 * calls, so a changed level or a swapped piece counts at the next one.
 */
#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"
#include "game/core/ConstsHelper.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

constexpr int kBaseFightPower = 343;
constexpr int kDefenceThatHalves = 250;  // also what a bare skin counts for when a percentage is added
constexpr float kSnowmanRocketBonus = 0.05f;
constexpr float kSantaTokenBonus = 0.12f;

// A piece's own values, one for each level, in the order of `AttributeprimeType`.
constexpr std::string EquipmentEntity::*kColumnOfAttribute[] = {
    &EquipmentEntity::up_hp_percent,      &EquipmentEntity::up_hp,      &EquipmentEntity::up_attack,
    &EquipmentEntity::up_defense_percent, &EquipmentEntity::up_defense, &EquipmentEntity::up_CriDamage};

// By the column `Series`.
constexpr int kNoSeries = -1;
// A code that isn't in this list, `kNoSeries` among them, ends up as `SeriesType::None`.
constexpr std::pair<int, SeriesType> kSeriesOfCode[] = {{3, SeriesType::Tolvane},
                                                        {4, SeriesType::小伙},
                                                        {5, SeriesType::Morvask},
                                                        {7, SeriesType::圣诞老人},
                                                        {6, SeriesType::雪人}};

// An index outside the list gives 0, so callers may ask for the level after the last.
float ValueAt(const std::vector<std::string_view>& values, int index) {
  return index >= 0 && index < std::ssize(values) ? ParseFloat(values[index]) : 0;
}

}  // namespace

std::vector<propertyStr> EquipmentManager::GetEquiment_Allproperty_List(const std::string& id) const {
  const EquipmentEntity* const row = GetEntity(id);
  if (!row) return {};
  const int level = GetDataLevel(id);
  std::vector<propertyStr> lines;
  for (int attribute = 0; attribute < std::ssize(kColumnOfAttribute); ++attribute) {
    const std::vector<std::string_view> byLevel = SplitViews(row->*kColumnOfAttribute[attribute], '/');
    // Whether a piece has an attribute is read at the attribute's own number, whatever the level.
    if (ValueAt(byLevel, attribute) == 0) continue;
    // With "10/20/30" a piece at level 1 shows 20 now and 30 next; at level 2 it shows 30 and then
    // 0, since no further value exists.
    lines.push_back({.type = static_cast<AttributeprimeType>(attribute),
                     .nowPrime = ValueAt(byLevel, level),
                     .Nextperme = ValueAt(byLevel, level + 1),
                     .isMain = attribute == row->mainPermit});
  }
  // Brings the main attribute to the front and leaves the others in column order.
  std::ranges::stable_partition(lines, &propertyStr::isMain);
  return lines;
}

// Extras are written as level/type/value with commas between them: "3/1/50" gives 50 of type 1
// from level 3 on. An entry without exactly three fields is left out.
std::vector<ExtraPrime> EquipmentManager::GetExtraPrime(const std::string& id) {
  const EquipmentEntity* const row = GetEntity(id);
  if (!row) return {};
  std::vector<ExtraPrime> extras;
  for (const std::string_view code : SplitViews(row->Extra, ',')) {
    const std::vector<std::string_view> fields = SplitViews(code, '/');
    if (fields.size() != 3) continue;
    extras.push_back(
        {ParseInt(fields[0]), static_cast<AttributeprimeType>(ParseInt(fields[1])), ParseFloat(fields[2])});
  }
  return extras;
}

std::vector<propertyStr> EquipmentManager::GetEquimentExtraList(const std::string& id) const {
  std::vector<propertyStr> lines;
  for (const ExtraPrime& extra : GetExtraPrime(id)) {
    // The level itself is enough, and as an extra doesn't grow, its present and next values are
    // the same.
    if (GetDataLevel(id) >= extra.level) lines.push_back({extra.type, extra.value, extra.value});
  }
  return lines;
}

std::vector<propertyStr> EquipmentManager::GetAllList(const std::string& id) const {
  std::vector<propertyStr> lines = GetEquiment_Allproperty_List(id);
  std::ranges::copy(GetEquimentExtraList(id), std::back_inserter(lines));
  return lines;
}

// Percentages from several pieces add up and don't multiply: 5 and 10 make 15.
float EquipmentManager::GetBonusByType(AttributeprimeType type) const {
  float total = 0;
  for (const BeEquipData& worn : record.BeEqulist) {
    for (const propertyStr& line : GetAllList(worn.id)) total += line.type == type ? line.nowPrime : 0;
  }
  return total;
}

// The flat bonus joins the player's own points before the percentage applies: 100 own, 60 flat and
// 25 percent give 1.25 * 160 = 200.
float EquipmentManager::HitPointsOf(float own) const {
  const float percent = GetBonusByType(AttributeprimeType::生命力百分比提升);
  return std::trunc((1 + percent / 100) * (own + GetBonusByType(AttributeprimeType::生命力提升)));
}

int EquipmentManager::GetHPShow() const { return static_cast<int>(HitPointsOf(ConstsHelper::AGENT_PLAYER_MAX_HP)); }

// The base takes part in the percentage and is taken off again at the end, so bare skin shows 0.
// With 50 flat and 50 percent: 1.5 * 300 = 450, shown as 200.
int EquipmentManager::GetDefenceShow() const {
  const float defence = kDefenceThatHalves + GetBonusByType(AttributeprimeType::防御力提升);
  const float percent = GetBonusByType(AttributeprimeType::防御力百分比提升);
  return static_cast<int>((1 + percent / 100) * defence) - kDefenceThatHalves;
}

// Defence weakens a hit but never cancels it: at 200 a hit of 90 becomes 90 / 1.8 = 50, at 250 it
// is halved. Without the cast, whole-number division would ignore any defence below 250.
float EquipmentManager::DamageThrough(float damage) const {
  return damage / (1 + static_cast<float>(GetDefenceShow()) / kDefenceThatHalves);
}

int EquipmentManager::GetAttackShow() const {
  const float percent = GetBonusByType(AttributeprimeType::攻击力提升百分比);
  return static_cast<int>(static_cast<float>(WeaponManager::Instance().GetCurDamage()) * (1 + percent / 100));
}

// Level 0 is worth the plain capacity, and each level adds the same amount. An id without a row or
// without saved data counts 0.
int EquipmentManager::GetEquipFightPower(const std::string& id) const {
  const EquipmentEntity* const row = GetEntity(id);
  const EquipMentData* const piece = GetData(id);
  return row && piece ? row->capacity + piece->level * row->everCapacity : 0;
}

// Takes the weapon's damage without the armour's attack percentage; the pieces count by their
// capacity alone.
int EquipmentManager::GetAllFightPower() const {
  int power = WeaponManager::Instance().GetCurDamage() + kBaseFightPower;
  for (const BeEquipData& worn : record.BeEqulist) power += GetEquipFightPower(worn.id);
  return power;
}

// Tells whether a piece is worth putting on. It has to beat one worn piece of its type, and a tie
// isn't enough. Where none of that type is worn it qualifies at once, unless it is a modifier.
bool EquipmentManager::CheckEquiment(const std::string& id) const {
  bool hasRival = false;
  for (const BeEquipData& worn : record.BeEqulist) {
    if (GetEquimentType(worn.id) != GetEquimentType(id)) continue;
    if (GetEquipFightPower(worn.id) < GetEquipFightPower(id)) return true;
    hasRival = true;
  }
  return !hasRival && !IsModifier(id);
}

// ---- Suits

SeriesType EquipmentManager::GetSeriesType(const std::string& id) {
  const EquipmentEntity* const row = GetEntity(id);
  for (const auto& [code, series] : kSeriesOfCode) {
    if (row && row->Series == code) return series;
  }
  return SeriesType::None;
}

// Wants exactly `kPiecesOfSuit` pieces of one series; an incomplete suit gives `None`.
SeriesType EquipmentManager::GetSeriesType(const EquipmentList& pieces) {
  for (const auto& [code, series] : kSeriesOfCode) {
    if (std::ranges::count(pieces, code, &EquipmentEntity::Series) == kPiecesOfSuit) return series;
  }
  return SeriesType::None;
}

// The same two series whose suits earn a bonus at the end of this file.
bool EquipmentManager::CheckEquipSeries(const std::string& id) {
  const SeriesType series = GetSeriesType(id);
  return series == SeriesType::圣诞老人 || series == SeriesType::雪人;
}

int EquipmentManager::CheckNowhaveSertype(const std::string& id) const {
  const auto seriesOf = [](const BeEquipData& worn) { return GetSeriesType(worn.id); };
  return static_cast<int>(std::ranges::count(record.BeEqulist, GetSeriesType(id), seriesOf));
}

// A piece with a series brings all rows of that series, worn or not. One without stands first,
// followed by the worn pieces of other types; the worn one of its own type gives way to it, and
// modifiers stay out.
EquipmentList EquipmentManager::GetSuitList(const std::string& id) const {
  const EquipmentEntity* const piece = GetEntity(id);
  if (!piece) return {};
  if (piece->Series != kNoSeries) {
    return ConfigManager::Instance().lstEquipmentEntity.FindAll(
        [piece](const EquipmentEntity& row) { return row.Series == piece->Series; });
  }
  EquipmentList suit{piece};
  for (const EquipmentEntity* const worn : GetCurEquipmentEntityList()) {
    if (!IsModifier(worn->id) && GetEquimentType(worn->id) != GetEquimentType(id)) suit.push_back(worn);
  }
  return suit;
}

float EquipmentManager::EquipmentSuitRPGDamageGet() const {
  return WornSeries() == SeriesType::雪人 ? kSnowmanRocketBonus : 0;
}

float EquipmentManager::EquipmentSuitTokenGetAdd() const {
  const float ofSuit = WornSeries() == SeriesType::圣诞老人 ? kSantaTokenBonus : 0;
  // Lines hold percent but the suit's share is a fraction, hence the division: 0.12 with lines of
  // 8 gives 0.2.
  return ofSuit + GetBonusByType(AttributeprimeType::代币掉落百分比提升) / 100;
}
