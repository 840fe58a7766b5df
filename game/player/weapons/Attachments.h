#pragma once

#include "game/player/weapons/GunScope.h"
#include "game/progression/weapons/ComponentCategory.h"

struct UpgradeData;

namespace Attachments {

// Replaces what hangs at a weapon's mount point by the model of that part, where the WeaponParts table places it.
// The level is that of the part after which the mount point is named. Body, grip and clip have no models, and only
// clear it. Nothing happens without the mount point or the table's row, nor for a muffler that is not fitted.
void Mount(const Ref<SceneObject>& mountPoint, const UpgradeData& data, ComponentCategory category,
           GunScope::EquipPos where = GunScope::EquipPos::UI);

// The same by the model's name below "Prefabs/Shop", wherever the mount point stands.
void Replace(SceneObject& mountPoint, const std::string& model);

}  // namespace Attachments
