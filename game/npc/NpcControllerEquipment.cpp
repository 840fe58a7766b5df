// What a person wears and holds.
#include <algorithm>

#include "engine/base/Log.h"
#include "engine/scene/Clone.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NpcEquipEntity.h"
#include "game/data/rows/NpcPropEntity.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/npc/NpcContent.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcEquip.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcPropController.h"

// Puts on, shows, hides and sheds what a person wears, and answers what he holds. HandleEquip
// looks for a piece in npcEquipList; if it is missing but wanted, PutOn clones it from its table
// row onto a socket of the model and lists it. UnloadEquips takes pieces off the same list.
// Without npcModelCtrl no piece can be made, so the model must be there before the defaults are
// put on.
void NpcController::InitDefaultEquips() {
  if (equipsShow) {
    for (const std::string& equipId : defaultEquips) HandleEquip(equipId, true);
  }
  for (const EquipConf& conf : equipConfs) {
    if (conf.show) HandleEquip(conf.id, true, conf.param);
  }
}

void NpcController::HandleEquip(std::string_view equipId, bool isEquip, std::string_view param) {
  NpcEquip* piece = GetEquipExist(equipId);
  // A piece already worn is only shown again, so a new param doesn't reach it. Hiding one he never
  // wore creates nothing.
  if (!piece && isEquip) piece = PutOn(equipId, param);
  if (piece) piece->SetVisable(isEquip);
}

NpcEquip* NpcController::PutOn(std::string_view equipId, std::string_view param) {
  const NpcEquipEntity* const row = ConfigManager::Instance().GetNpcEquipEntity(equipId);
  if (!row) {
    Log::Error("{0} can't wear \"{1}\": the table NpcEquip has no such row", Name(), equipId);
    return nullptr;
  }
  SceneObject* const socket = npcModelCtrl ? npcModelCtrl->GetGD(*row) : nullptr;
  const SceneObject* const original = socket ? NpcContent::Load(row->name) : nullptr;
  if (!original) return nullptr;

  NpcEquip& piece = Clone(*original, socket).FindOrAdd<NpcEquip>();
  piece.Init(*this, *row, param);
  npcEquipList.emplace_back(&piece);
  return &piece;
}

NpcEquip* NpcController::GetEquipExist(std::string_view equipId) const {
  const auto found = std::ranges::find_if(
      npcEquipList, [&](const Ref<NpcEquip>& piece) { return piece && piece->Entity().id == equipId; });
  return found == npcEquipList.end() ? nullptr : found->Get();
}

void NpcController::UnloadEquips(Shed pieces) {
  std::erase_if(npcEquipList, [&](const Ref<NpcEquip>& piece) {
    // Unload comes last, so it runs only for pieces that are to go. A piece whose Unload returns
    // false stays listed.
    return piece && (pieces == Shed::All || piece->Entity().abandon) && piece->Unload();
  });
}

bool NpcController::CheckEquipSniperGun() const {
  if (!npcModelCtrl || !npcModelCtrl->curPropCtrl) return false;
  const NpcPropEntity* const held = npcModelCtrl->curPropCtrl->npcPropEntity;
  return held && held->id == NpcContent::kSniperRifle;
}

std::string NpcController::GetPropIdByWeapon(std::string_view weaponId) {
  const ConfigManager& tables = ConfigManager::Instance();
  const WeaponEntity* const weapon = tables.GetWeaponEntity(weaponId);
  // The two tables are joined by name, not by id. Without a match the result is an empty string.
  const NpcPropEntity* const prop = weapon ? tables.GetNpcPropEntityByName(weapon->name) : nullptr;
  return prop ? prop->id : std::string();
}
