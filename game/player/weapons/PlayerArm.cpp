/*
 * Dresses the first-person arms to match the armour that the player wears. OnCreate puts them on
 * the weapon layer and colours their materials, with the sleeves from the worn top and the gloves
 * from the worn gloves. LookOf finds each look by the path of the worn piece.
 */
#include "game/player/weapons/PlayerArm.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/progression/armour/EquipmentManager.h"

void PlayerArm::OnCreate() {
  GameObjectUtil::SetLayer(Object(), Layer_Weapon);
  const Look* const top = LookOf(EquimentType::上衣);
  const Look* const gloves = LookOf(EquimentType::手套);
  for (SkinnedMeshRenderer* const arms : Object().FindAllBelow<SkinnedMeshRenderer>()) {
    for (const std::shared_ptr<Material>& material : arms->Materials()) {
      material->SetFloat("_Held", 1);
      // Both pieces need a look. If either has none, the materials keep their own colours for
      // sleeves and gloves alike.
      if (!top || !gloves) continue;
      material->SetColor("_Sleeves", top->sleeves);
      material->SetColor("_Gloves", gloves->gloves);
    }
  }
}

const PlayerArm::Look* PlayerArm::LookOf(EquimentType piece) const {
  for (const EquipmentEntity* const worn : EquipmentManager::Instance().GetCurEquipmentEntityList()) {
    if (EquipmentManager::GetEquimentType(worn->id) != piece) continue;
    // The first look whose suit begins the path wins, so a suit "A1" listed before "A10" would
    // also take the paths of "A10". The result points into `looks`, and holds only while that list
    // is unchanged.
    const auto look = std::ranges::find_if(looks, [&](const Look& own) { return worn->Path.starts_with(own.suit); });
    if (look != looks.end()) return &*look;
  }
  return nullptr;
}

void PlayerArm::InitAnimator(const Animator& gunAnimator) {
  if (animator) animator->UseControllerOf(gunAnimator);
}
