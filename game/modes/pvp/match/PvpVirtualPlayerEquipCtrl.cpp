/*
 * Dresses a figure by the name of its participant, which decides model, shade and pattern, so the
 * same name looks alike in a match and elsewhere. Init works on the parent of its own object: it
 * swaps the meshes there if he has any pieces, and dyes last so that the new ones take the colour.
 * DyeFigure goes the same way without pieces.
 */
#include "game/modes/pvp/match/PvpVirtualPlayerEquipCtrl.h"

#include <algorithm>
#include <functional>

#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/Template.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/armour/LeadHead.h"
#include "game/progression/armour/PieceModel.h"
#include "game/progression/modes/PvpMgr.h"

namespace {

constexpr char kChestRig[] = "Prefabs/Player/Skin/ChestRig";

bool IsPlain(const EquipmentEntity& piece) {
  return EquipmentManager::GetEquimentQuality(piece.id) == EquipmentQuality::普通;
}

}  // namespace

void PvpVirtualPlayerEquipCtrl::Init(const EquipmentList& pieces, PvpCamp camp, const std::string& nickname) {
  if (!pieces.empty()) {
    SceneObject& body = *Object().Parent();
    // Has to come before CreateFigure, or the new clothes would go as well. Which pieces he has
    // makes no difference here, only that there are some.
    for (SkinnedMeshRenderer* const clothes : body.FindAllBelow<SkinnedMeshRenderer>()) Destroy(*clothes);
    EquipmentManager::Instance().CreateFigure(*FigureOf(nickname), &body);
  }
  const std::vector<Color>& shades = camp == PvpCamp::Allied ? alliedColors : enemyColors;
  // With five shades a hash of 12 gives the third. Each side needs at least one, since the
  // remainder by zero is undefined.
  Dye(shades[std::hash<std::string>()(nickname) % shades.size()], PvpMgr::Instance().DuellistOf(nickname).pattern);
}

const SceneObject* PvpVirtualPlayerEquipCtrl::FigureOf(const std::string& nickname) {
  return LoadTemplate(PvpMgr::Instance().DuellistOf(nickname).model);
}

std::unique_ptr<SceneObject> PvpVirtualPlayerEquipCtrl::OwnHead(const EquipmentList& suit) {
  const EquipmentEntity* const hat = PieceModel::HatOf(suit);
  // No hat and a plain one both count as no helmet, and LeadHead then gets null for it.
  const bool isHelmet = hat && !IsPlain(*hat);
  const bool isJacket = std::ranges::any_of(suit, [](const EquipmentEntity* piece) {
    return EquipmentManager::GetEquimentType(piece->id) == EquimentType::上衣 && IsPlain(*piece);
  });
  return LeadHead::Below(isHelmet ? PieceModel::Of(hat) : nullptr, isJacket ? LoadTemplate(kChestRig) : nullptr);
}

void PvpVirtualPlayerEquipCtrl::DyeFigure(SceneObject& figure, PvpCamp camp, const std::string& nickname) {
  // A suit from an earlier call is used again, so a figure can change sides without wearing two.
  auto* side = figure.FindBelow<PvpVirtualPlayerEquipCtrl>();
  if (!side) {
    SceneObject* const suit = CloneTemplate("Prefabs/Player/Skin/Player_Virtual_New", &figure);
    side = suit ? suit->Find<PvpVirtualPlayerEquipCtrl>() : nullptr;
  }
  if (side) side->Init({}, camp, nickname);
}

void PvpVirtualPlayerEquipCtrl::Dye(Color color, float pattern) const {
  for (SkinnedMeshRenderer* const clothes : Object().Parent()->FindAllBelow<SkinnedMeshRenderer>()) {
    for (const std::shared_ptr<Material>& material : clothes->Materials()) {
      material->SetColor("_SideColor", color);
      material->SetFloat("_SidePattern", pattern);
    }
  }
}
