/*
 * Reads the prop table into one list of slots per build, and answers from those lists who holds
 * what where. `Init` fills the lists, so the table must be loaded before it and the lookups for
 * slots come after it. `FindSlot` searches what `GetEquipElements` returns, and both hand out
 * views into the stored lists, which the next `Init` would invalidate. `GetTransElement` goes to
 * the table itself at each call and needs no `Init`.
 */
#include "game/npc/NpcPropManager.h"

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NpcPropEntity.h"

namespace {

// Pointers to members let one loop in `Init` read a different column for each build.
constexpr std::pair<NpcModel, std::string NpcPropEntity::*> kSlotColumns[] = {
    {NpcModel::Man_Strong, &NpcPropEntity::equip_1},
    {NpcModel::Man_Normal, &NpcPropEntity::equip_2},
    {NpcModel::Woman_Normal, &NpcPropEntity::equip_3},
    {NpcModel::Man_Fat, &NpcPropEntity::equip_4},
    {NpcModel::Man_Player, &NpcPropEntity::equip_5}};

// "right_prop,102|103"
std::optional<NpcPropManager::NpcEquipElement> Parse2EquipElement(const std::string& propId, std::string_view cell) {
  // An empty cell is no error: this build just doesn't hold the prop.
  if (cell.empty()) return std::nullopt;
  const std::vector<std::string> parts = Split(cell, ',');
  if (parts.size() < 2) {
    Log::Error("NpcProp {0}: the slot \"{1}\" lists no animations", propId, cell);
    return std::nullopt;
  }
  // "right_prop,102|103" becomes the node "right_prop" with the animations "102" and "103". What
  // follows a second comma is ignored.
  return NpcPropManager::NpcEquipElement{propId, parts[0], Split(parts[1], '|')};
}

}  // namespace

void NpcPropManager::Init() {
  for (const auto& [model, column] : kSlotColumns) {
    std::vector<NpcEquipElement>& slots = npcEquipElements[model];
    // A repeated `Init` replaces the slots instead of doubling them.
    slots.clear();
    for (const NpcPropEntity& row : ConfigManager::Instance().lstNpcPropEntity) {
      if (auto slot = Parse2EquipElement(row.id, row.*column)) slots.push_back(std::move(*slot));
    }
  }
}

std::span<const NpcPropManager::NpcEquipElement> NpcPropManager::GetEquipElements(NpcModel model) const {
  const std::vector<NpcEquipElement>* const slots = npcEquipElements.Find(model);
  return slots ? std::span(*slots) : std::span<const NpcEquipElement>();
}

const NpcPropManager::NpcEquipElement* NpcPropManager::FindSlot(NpcModel model, std::string_view propId,
                                                                std::string_view animId) const {
  for (const NpcEquipElement& slot : GetEquipElements(model)) {
    // The first match in the order of the table wins when several rows fit.
    if (slot.propId == propId && std::ranges::count(slot.propAnims, animId) > 0) return &slot;
  }
  return nullptr;
}

std::optional<NpcPropManager::NpcTransElement> NpcPropManager::GetTransElement(NpcModel model,
                                                                               std::string_view propId) {
  const NpcPropEntity* const row = ConfigManager::Instance().GetNpcPropEntity(propId);
  // The table places props by hand for these two builds only, in a column each.
  if (!row || (model != NpcModel::Man_Strong && model != NpcModel::Man_Normal)) return std::nullopt;

  const std::vector<std::string_view> parts =
      SplitViews(model == NpcModel::Man_Strong ? row->trans_1 : row->trans_2, '|');
  // Position, angles and scale must all be there. An empty cell or an incomplete one leaves the
  // prop as its template has it.
  if (parts.size() != 3) return std::nullopt;
  return NpcTransElement{GameUtil::ToVector3(parts[0]), GameUtil::ToVector3(parts[1]), GameUtil::ToVector3(parts[2])};
}
