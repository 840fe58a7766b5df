#pragma once

#include "game/progression/armour/EquipTypes.h"

class SceneObject;

// What a suit's pieces look like.
namespace PieceModel {

// Null for no piece, and while its bundle isn't there.
const SceneObject* Of(const EquipmentEntity* piece);
// The piece for the head, if there is one.
const EquipmentEntity* HatOf(const EquipmentList& suit);

}  // namespace PieceModel
