#include "game/modes/pvp/match/PvpVirtualPlayerEquipCtrl.h"

#include "engine/render/SkinnedMeshRenderer.h"
#include "game/progression/armour/EquipmentManager.h"

void PvpVirtualPlayerEquipCtrl::Init(SceneObject& body, const EquipmentList& pieces, PvpCamp camp) {
  if (!pieces.empty()) {
    for (SkinnedMeshRenderer* const clothes : body.FindAllBelow<SkinnedMeshRenderer>()) Destroy(*clothes);
    EquipmentManager::Instance().CreateSuitPlay(pieces, &body);
  }
  const Color sheen = camp == PvpCamp::Allied ? alliedSheen : enemySheen;
  for (SkinnedMeshRenderer* const clothes : body.FindAllBelow<SkinnedMeshRenderer>()) {
    for (const std::shared_ptr<Material>& material : clothes->Materials()) {
      material->SetColor("_FresnerColor", sheen);
      material->SetColor("_AddColor", sheen);
      material->SetFloat("_AddValue", glow);
    }
  }
}
