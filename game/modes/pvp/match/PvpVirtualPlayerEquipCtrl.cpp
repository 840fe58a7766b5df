#include "game/modes/pvp/match/PvpVirtualPlayerEquipCtrl.h"

#include <algorithm>
#include <functional>

#include "engine/base/Text.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/Template.h"
#include "game/core/GameController.h"
#include "game/core/GameUtil.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/data/rows/PvpEntity.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/armour/LeadHead.h"
#include "game/progression/armour/PieceModel.h"
#include "game/progression/modes/PvpMgr.h"

namespace {

constexpr size_t kHeads = 10;
constexpr size_t kHeadsToNextMatch = 3;
constexpr char kWithPlainVest[] = "Prefabs/NpcModel/fighter_10";

// One that began without a search for opponents isn't counted, and goes by its map.
size_t NumberOfMatch() {
  const PvpEntity* const map = GameController::Instance().CurPvpEntity();
  const int count = PvpMgr::PvpEnterCount();
  return count > 0 || !map ? count : GameUtil::ToInt(map->id);
}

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
  // In one match no two look alike, nor do the opponents of ten duels running.
  const std::vector<Player>& others = PvpMgr::Instance().pvpPlayerList;
  const auto place = std::ranges::find(others, nickname, &Player::nickname) - others.begin();
  const size_t head = (kHeadsToNextMatch * NumberOfMatch() + place) % kHeads;
  return LoadTemplate(Format("Prefabs/NpcModel/fighter_{0}", head + 1));
}

std::unique_ptr<SceneObject> PvpVirtualPlayerEquipCtrl::OwnHead(const EquipmentList& suit) {
  const EquipmentEntity* const hat = PieceModel::HatOf(suit);
  const bool isHelmet = hat && EquipmentManager::GetEquimentQuality(hat->id) > EquipmentQuality::普通;
  return LeadHead::Below(isHelmet ? PieceModel::Of(hat) : nullptr, LoadTemplate(kWithPlainVest));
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
