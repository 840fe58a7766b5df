/*
 * Swaps the model that hangs at a weapon's mount point. Mount looks up the weapon's row in the
 * parts table, destroys what hangs there, moves the mount point for a muzzle, muffler or scope,
 * and clones the template that suits the part's level. Replace does without the table and leaves
 * the position alone. Both clone through Hang, which gives the new model the layer of its mount
 * point.
 */
#include "game/player/weapons/Attachments.h"

#include "engine/base/Text.h"
#include "engine/scene/Template.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/WeaponPartsEntity.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

// This weapon has a muzzle and a scope of its own, the same at all levels.
constexpr std::string_view kWeaponWithOwnFittings = "kleber-LB";

// A cell holds one vector for each level, joined by "|".
Vec3 AtLevel(std::string_view cell, int level, Vec3 fallback = Vec3::Zero) {
  // Levels count from 0: of the two vectors in "a|b", level 1 takes b and level 2 gets the
  // fallback, as does an empty cell.
  const auto pieces = SplitViews(cell, '|');
  return !cell.empty() && level < std::ssize(pieces) ? GameUtil::ToVector3(pieces[level]) : fallback;
}

SceneObject* Hang(SceneObject& mountPoint, const std::string& model, Vec3 scale = Vec3::One) {
  const SceneObject* const original = LoadTemplate("Prefabs/Shop/" + model);
  if (!original) return nullptr;
  SceneObject& attachment = GameObjectUtil::Clone(*original, &mountPoint, Vec3::Zero, scale);
  GameObjectUtil::SetLayer(attachment, mountPoint.layer);
  return &attachment;
}

}  // namespace

void Attachments::Mount(const Ref<SceneObject>& mountPoint, const UpgradeData& data, ComponentCategory category,
                        GunScope::EquipPos where) {
  const auto* const row = ConfigManager::Instance().GetWeaponPartsEntity(WeaponManager::GetWeaponName(data.id));
  // This test comes before the old model is destroyed, so a call that ends here leaves the mount
  // point as it was.
  if (!mountPoint || !row || (category == ComponentCategory::muffler && !data.hasMuffler())) return;

  SceneObject& mount = *mountPoint;
  if (SceneObject* const old = mount.Child(0)) Destroy(*old);
  const int level = data.GetLevelByName(mount.name);
  // Level 2 loads "muzzle_2", while the weapon with fittings of its own loads "muzzle_kleber-LB"
  // whatever its level.
  const std::string variant = row->id == kWeaponWithOwnFittings ? row->id : std::to_string(level);

  switch (category) {
    case ComponentCategory::muzzle:
      mount.SetLocalPosition(AtLevel(row->muzzlePosition, level));
      Hang(mount, "Muzzles/muzzle_" + variant, AtLevel(row->muzzleScale, level, Vec3::One));
      break;
    case ComponentCategory::muffler:
      mount.SetLocalPosition(GameUtil::ToVector3(row->mufflerPosition));
      Hang(mount, "Muzzles/muffler_1");
      break;
    case ComponentCategory::scope: {
      const bool onDisplay = where == GunScope::EquipPos::UI;
      mount.SetLocalPosition(onDisplay ? AtLevel(row->scopeUIPosition, level)
                                       : GameUtil::ToVector3(row->scopeGamePosition));
      const SceneObject* const model = Hang(mount, "Scopes/scope_" + variant);
      // The scope's OnStart reads the place that Init stores, which would otherwise stay at UI.
      if (GunScope* const scope = model ? model->Find<GunScope>() : nullptr) scope->Init(where);
      break;
    }
    case ComponentCategory::ammo: Hang(mount, Format("Ammos/ammo_{0}", level)); break;
    default: break;
  }
}

void Attachments::Replace(SceneObject& mountPoint, const std::string& model) {
  if (SceneObject* const old = mountPoint.Child(0)) Destroy(*old);
  Hang(mountPoint, model);
}
