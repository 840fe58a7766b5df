#include "game/modes/pvp/match/PvpVirtualPlayerEquipCtrl.h"

#include <algorithm>
#include <array>
#include <functional>

#include "engine/base/Text.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/Template.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/PvpMgr.h"

namespace {

constexpr size_t kHeads = 10;

}  // namespace

void PvpVirtualPlayerEquipCtrl::Init(const EquipmentList& pieces, PvpCamp camp, const std::string& nickname) {
  if (!pieces.empty()) {
    SceneObject& body = *Object().Parent();
    for (SkinnedMeshRenderer* const clothes : body.FindAllBelow<SkinnedMeshRenderer>()) Destroy(*clothes);
    EquipmentManager::Instance().CreateSuitPlay(pieces, &body, HeadOf(nickname));
  }
  const std::vector<Color>& shades = camp == PvpCamp::Allied ? alliedColors : enemyColors;
  Dye(shades[std::hash<std::string>()(nickname) % shades.size()]);
}

const SceneObject* PvpVirtualPlayerEquipCtrl::HeadOf(const std::string& nickname) {
  // Told apart from his shade, or all of one face would wear one.
  const auto headOf = [](const std::string& name) { return std::hash<std::string>()(name + "'s head") % kHeads; };
  size_t head = headOf(nickname);
  // In one match no two look alike: who comes later takes the next head that is free.
  std::array<bool, kHeads> isTaken{};
  for (const Player& other : PvpMgr::Instance().pvpPlayerList) {
    if (std::ranges::count(isTaken, true) == std::ssize(isTaken)) isTaken.fill(false);  // a second round
    size_t own = headOf(other.nickname);
    while (isTaken[own]) own = (own + 1) % kHeads;
    isTaken[own] = true;
    if (other.nickname == nickname) {
      head = own;
      break;
    }
  }
  return LoadTemplate(Format("Prefabs/NpcModel/fighter_{0}", head + 1));
}

void PvpVirtualPlayerEquipCtrl::DyeFigure(SceneObject& figure, PvpCamp camp, const std::string& nickname) {
  auto* side = figure.FindBelow<PvpVirtualPlayerEquipCtrl>();
  if (!side) {
    SceneObject* const suit = CloneTemplate("Prefabs/Player/Skin/Player_Virtual_New", &figure);
    side = suit ? suit->Find<PvpVirtualPlayerEquipCtrl>() : nullptr;
  }
  if (side) side->Init({}, camp, nickname);
}

void PvpVirtualPlayerEquipCtrl::Dye(Color color) const {
  for (SkinnedMeshRenderer* const clothes : Object().Parent()->FindAllBelow<SkinnedMeshRenderer>()) {
    for (const std::shared_ptr<Material>& material : clothes->Materials()) material->SetColor("_SideColor", color);
  }
}
