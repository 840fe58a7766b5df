#include "game/modes/pvp/match/PvpVirtualPlayerEquipCtrl.h"

#include "engine/render/SkinnedMeshRenderer.h"
#include "game/progression/armour/EquipmentManager.h"

void PvpVirtualPlayerEquipCtrl::Init(const EquipmentList& pieces, PvpCamp camp) {
  if (!pieces.empty()) {
    SceneObject& body = *Object().Parent();
    for (SkinnedMeshRenderer* const clothes : body.FindAllBelow<SkinnedMeshRenderer>()) Destroy(*clothes);
    EquipmentManager::Instance().CreateSuitPlay(pieces, &body);
  }
  Dye(camp == PvpCamp::Allied ? alliedColor : enemyColor);
}

void PvpVirtualPlayerEquipCtrl::Dye(Color color) const {
  for (SkinnedMeshRenderer* const clothes : Object().Parent()->FindAllBelow<SkinnedMeshRenderer>()) {
    for (const std::shared_ptr<Material>& material : clothes->Materials()) material->SetColor("_SideColor", color);
  }
}
