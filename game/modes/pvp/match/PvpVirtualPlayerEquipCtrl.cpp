#include "game/modes/pvp/match/PvpVirtualPlayerEquipCtrl.h"

#include <functional>

#include "engine/render/SkinnedMeshRenderer.h"
#include "game/progression/armour/EquipmentManager.h"

void PvpVirtualPlayerEquipCtrl::Init(const EquipmentList& pieces, PvpCamp camp, const std::string& nickname) {
  if (!pieces.empty()) {
    SceneObject& body = *Object().Parent();
    for (SkinnedMeshRenderer* const clothes : body.FindAllBelow<SkinnedMeshRenderer>()) Destroy(*clothes);
    EquipmentManager::Instance().CreateSuitPlay(pieces, &body);
  }
  const std::vector<Color>& shades = camp == PvpCamp::Allied ? alliedColors : enemyColors;
  Dye(shades[std::hash<std::string>()(nickname) % shades.size()]);
}

void PvpVirtualPlayerEquipCtrl::Dye(Color color) const {
  for (SkinnedMeshRenderer* const clothes : Object().Parent()->FindAllBelow<SkinnedMeshRenderer>()) {
    for (const std::shared_ptr<Material>& material : clothes->Materials()) material->SetColor("_SideColor", color);
  }
}
