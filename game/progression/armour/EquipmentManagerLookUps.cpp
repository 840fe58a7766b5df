/*
 * Answers what can be known of a piece from its id alone: its type, table row, quality, words,
 * pictures and bundle. The type comes from the number in the id, the rest from the row or from
 * small tables indexed by enum. Rows are found in two ways: GetEntity falls back on another piece
 * of the same type, while ExactRow gives null for an unknown id. Names and descriptions use the
 * first, quality, picture and bundle the second. Nothing here changes any state.
 */
#include "engine/base/Text.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

// Ids 0 to 99 are heads, 100 to 199 tops, and so on in the order of EquimentType.
constexpr int kIdsOfType = 100;

// How an attribute is shown. An empty textId means that the type has no entry.
struct AttributeLook {
  std::string_view textId;
  std::string_view icon;
  std::string_view unit;
};

// By `AttributeprimeType`.
constexpr AttributeLook kAttributeLooks[] = {{"equip_health", "ui://dbglzfg7b8jp1si4p0w", "%"},
                                             {"equip_health", "ui://dbglzfg7b8jp1si4p0w", ""},
                                             {"equip_damage", "ui://dbglzfg7b8jp1si4p0z", "%"},
                                             {"equip_defence", "ui://dbglzfg7b8jp1si4p0y", "%"},
                                             {"equip_defence", "ui://dbglzfg7b8jp1si4p0y", ""},
                                             {"equip_critical", "ui://dbglzfg7b8jp1si4p0x", "%"},
                                             {"equip_tokens", "icons/token", "%"}};

// By `EquimentType`.
constexpr std::string_view kSlotSigns[] = {"ui://dbglzfg7txnk1si4ox3", "ui://dbglzfg7txnk1si4ox0",
                                           "ui://dbglzfg7txnk1si4ox1", "ui://dbglzfg7txnk1si4ox2"};
// For all but the four clothes: modifiers, drones and ids without a type.
constexpr std::string_view kOtherSlotSign = "ui://dbglzfg7txnk1si4ox4";
// One entry more than kSlotSigns, as modifiers have a sign of their own here. A drone, number 5,
// is past the end and gets an empty text.
constexpr std::string_view kEmptySlotSigns[] = {"ui://dbglzfg7txnk1si4owy", "ui://dbglzfg7txnk1si4owv",
                                                "ui://dbglzfg7txnk1si4oww", "ui://dbglzfg7txnk1si4owx",
                                                "ui://dbglzfg7txnk1si4owz"};

// By `EquipmentQuality`.
constexpr std::string_view kFrames[] = {"ui://dbglzfg7txnk1si4owm", "ui://dbglzfg7txnk1si4owl",
                                        "ui://dbglzfg7txnk1si4owk", "ui://dbglzfg7txnk1si4owj"};
constexpr std::string_view kEmptyFrame = "ui://dbglzfg7txnk1si4own";

// Looks up an enum value in a table that must follow the order of the enum. None is -1 and turns
// into a huge index, so a single comparison sends it, like any value past the end, to `otherwise`.
template <class Entry, size_t Count>
Entry EntryFor(auto key, const Entry (&entries)[Count], Entry otherwise = {}) {
  const auto index = static_cast<size_t>(key);
  return index < Count ? entries[index] : otherwise;
}

std::string Translated(std::string_view textId) {
  // An entry that wasn't found has an empty id, which yields an empty text without a question to
  // the language table.
  return textId.empty() ? std::string() : FairyUIManager::GetLanguageStr(textId);
}

const EquipmentEntity* ExactRow(std::string_view id) { return ConfigManager::Instance().GetEquipmentEntity(id); }

}  // namespace

EquimentType EquipmentManager::GetEquimentType(std::string_view id) {
  const int number = TryParse<int>(id).value_or(-1);
  const int type = number / kIdsOfType;
  // "414" gives 4, a modifier, and "600" gives 6, which is beyond the drones and so None. The sign
  // has to be tested on the number itself: -1 / 100 is 0 and would pass for a head.
  return number < 0 || type > static_cast<int>(EquimentType::无人机) ? EquimentType::None
                                                                     : static_cast<EquimentType>(type);
}

const EquipmentEntity* EquipmentManager::GetEntity(const std::string& id) {
  const EquipmentEntity* const row = ExactRow(id);
  // For an unknown "150" this is the first row from 100 to 199. Callers that must tell the two
  // cases apart use CheckEquipExsist.
  return row ? row : GetDefaultEntity(id);
}

const EquipmentEntity* EquipmentManager::GetDefaultEntity(const std::string& id) {
  // The first match in the order of the table wins, so moving rows there can change which piece
  // stands in.
  return ConfigManager::Instance().lstEquipmentEntity.Find(
      [type = GetEquimentType(id)](const EquipmentEntity& row) { return GetEquimentType(row.id) == type; });
}

bool EquipmentManager::CheckEquipExsist(const std::string& id) { return ExactRow(id) != nullptr; }

EquipmentQuality EquipmentManager::GetEquimentQuality(const std::string& id) {
  const EquipmentEntity* const row = ExactRow(id);
  return row ? static_cast<EquipmentQuality>(ParseInt(row->quality)) : EquipmentQuality::None;
}

// ---- Words

std::string EquipmentManager::GetEQName(const std::string& id) {
  const EquipmentEntity* const row = GetEntity(id);
  return row ? Translated(row->equipName) : "";
}

std::string EquipmentManager::GetEQDesc(const std::string& id) {
  const EquipmentEntity* const row = GetEntity(id);
  return row ? Translated(row->equipTitle) : "";
}

std::string EquipmentManager::GetSuitEquipDesc(const std::string& id) {
  // Only these two suits have a text about their bonus. All others, and pieces without a suit,
  // give an empty one.
  switch (GetSeriesType(id)) {
    case SeriesType::圣诞老人: return Translated("suitbonus_santa");
    case SeriesType::雪人: return Translated("suitbonus_snowman");
    default: return {};
  }
}

std::string EquipmentManager::PrimeDescGet(float value, AttributeprimeType type) {
  const AttributeLook look = EntryFor(type, kAttributeLooks);
  // A value of 4 becomes "4%" for a percentage and "4" for a plain amount. The value is printed as
  // it is, so percentages must come in as 4, not 0.04.
  return look.textId.empty() ? "" : Format("{0}{1}", value, look.unit);
}

std::string EquipmentManager::GetPrimeUrlDesc(AttributeprimeType type) {
  return Translated(EntryFor(type, kAttributeLooks).textId);
}

// ---- Pictures

std::string EquipmentManager::GetUrl(const std::string& id) {
  const EquipmentEntity* const row = ExactRow(id);
  return row ? row->url : "";
}

std::string EquipmentManager::GetPrimeUrl(AttributeprimeType type) {
  return std::string(EntryFor(type, kAttributeLooks).icon);
}

std::string EquipmentManager::GetEquipSuitUrl(const std::string& id) {
  // "101" gives the second sign, that of tops, and "414" the common one.
  return std::string(EntryFor(GetEquimentType(id), kSlotSigns, kOtherSlotSign));
}

std::string EquipmentManager::GetLockUrl(EquimentType type) { return std::string(EntryFor(type, kEmptySlotSigns)); }

std::string EquipmentManager::GetEquimentQualityIcon(const std::string& id, bool isEmpty) {
  // The id isn't looked at for an empty slot, so any text will do there. A piece of unknown
  // quality gets no frame at all.
  return std::string(isEmpty ? kEmptyFrame : EntryFor(GetEquimentQuality(id), kFrames));
}

// ---- Bundles

std::string EquipmentManager::GetBundleName(const std::string& id) {
  const EquipmentEntity* const row = ExactRow(id);
  return row ? row->bundle : "";
}

std::vector<std::string> EquipmentManager::GetBundlesName(const std::vector<std::string>& ids) {
  std::vector<std::string> bundles;
  // Pieces may share a bundle, which is then named once, so the result can be shorter than the
  // list of ids.
  for (const std::string& id : ids) GameUtil::AddDistinct(bundles, GetBundleName(id));
  return bundles;
}

std::vector<std::string> EquipmentManager::GetAllBundlesName() {
  return GameUtil::Distinct(ConfigManager::Instance().lstEquipmentEntity, &EquipmentEntity::bundle);
}
