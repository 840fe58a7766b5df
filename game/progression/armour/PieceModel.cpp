/*
 * Loads the template that a piece's `Path` names, and picks the head piece out of a suit.
 */
#include "game/progression/armour/PieceModel.h"

#include <algorithm>

#include "game/data/BundledTemplate.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/progression/armour/EquipmentManager.h"

const SceneObject* PieceModel::Of(const EquipmentEntity* piece) {
  return piece && !piece->Path.empty() ? LoadBundledTemplate("Bundles/Player/Bones/", piece->Path) : nullptr;
}

// The first head piece in the list wins. The entries themselves must not be null, as each is read
// for its id.
const EquipmentEntity* PieceModel::HatOf(const EquipmentList& suit) {
  const auto hat = std::ranges::find(suit, EquimentType::头部, [](const EquipmentEntity* piece) {
    return EquipmentManager::GetEquimentType(piece->id);
  });
  return hat == suit.end() ? nullptr : *hat;
}
