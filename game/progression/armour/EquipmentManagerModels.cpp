/*
 * Builds the figures that wear the armour. CreateSuitPlay settles on one model for each of the
 * four clothing slots and gathers their skinned renderers, and CombineObject merges these into a
 * single mesh on the figure's skeleton. The meshes come from a pool, in which each entry remembers
 * its wearer. The methods at the end turn texts that describe a suit into the list of pieces that
 * CreateSuitPlay takes.
 */
#include <algorithm>

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "game/data/BundlesManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/armour/LeadHead.h"
#include "game/progression/armour/PieceModel.h"

namespace {

constexpr std::string_view kFigureTemplate = "Prefabs/Player/Skin/Player";
constexpr std::string_view kEmptyPlace = "0";
// Head, top, gloves and trousers, then two modifiers, in the form that GetCurEquipments writes.
constexpr std::string_view kFallbackSuit = "3*104*205*302*414*406";

// None for what is no clothing.
std::optional<size_t> WearIndexOf(std::string_view id) {
  // None turns into a huge index and modifiers are 4, so both fail the comparison with the four
  // default pieces.
  const auto index = static_cast<size_t>(EquipmentManager::GetEquimentType(id));
  return index < EquipmentManager::kDefaultPieces.size() ? std::optional(index) : std::nullopt;
}

SceneObject& GetMeshParent(SceneObject& player) {
  // The merged mesh belongs on the child "Container" where there is one, else on the figure
  // itself.
  SceneObject* const container = player.Child("Container");
  return container ? *container : player;
}

}  // namespace

SceneObject* EquipmentManager::CreateSuitPlay(const EquipmentList& pieces, SceneObject* player,
                                              const SceneObject* head) {
  if (!player) player = CloneTemplate(kFigureTemplate);
  if (!player) return nullptr;

  std::array<const EquipmentEntity*, kPiecesOfSuit> clothes{};
  for (const EquipmentEntity* const piece : pieces) {
    // Modifiers and drones have no place among the clothes and are dropped. The list must not
    // contain null.
    if (const auto index = WearIndexOf(piece->id)) clothes[*index] = piece;
  }
  std::vector<const SkinnedMeshRenderer*> renderers;
  // Declared outside the loop because `renderers` points into this head, which therefore has to
  // live until CombineObject is done.
  std::unique_ptr<SceneObject> ownHead;
  for (size_t index = 0; index < clothes.size(); ++index) {
    const bool isHead = index == static_cast<size_t>(EquimentType::头部);
    const SceneObject* model = isHead && head ? head : PieceModel::Of(clothes[index]);
    if (!model) model = PieceModel::Of(GetEntity(std::string(kDefaultPieces[index])));
    // Taken only when the caller gave no head. If none is found below the model, the model itself
    // stays in use.
    if (isHead && !head && (ownHead = LeadHead::Below(model))) model = ownHead.get();
    // When even the default piece has no model, the slot adds nothing and the rest of the figure
    // is still built.
    if (model) std::ranges::copy(model->FindAllBelow<SkinnedMeshRenderer>(), std::back_inserter(renderers));
  }
  CombineObject(GetMeshParent(*player), renderers);
  return player;
}

SceneObject* EquipmentManager::CreateFigure(const SceneObject& model, SceneObject* player) {
  if (!player) player = CloneTemplate(kFigureTemplate);
  if (player) CombineObject(GetMeshParent(*player), model.FindAllBelow<SkinnedMeshRenderer>());
  return player;
}

void EquipmentManager::CombineObject(SceneObject& skeleton, std::span<const SkinnedMeshRenderer* const> renderers) {
  MeshState& state = MeshStateFor(skeleton);
  // Claims the mesh for this skeleton. Without it the entry would still count as free, and the
  // next figure would merge into the same mesh.
  state.relate = &skeleton;
  // A figure that is dressed again uses the renderer it already has, so its old clothes don't stay
  // beside the new ones.
  SkinnedMeshRenderer& suit = skeleton.FindOrAdd<SkinnedMeshRenderer>();
  if (suit.Merge(renderers, skeleton, state.mesh)) state.mesh->name = "CombineMesh___" + skeleton.name;
}

// A figure that changes its clothes keeps its mesh.
EquipmentManager::MeshState& EquipmentManager::MeshStateFor(const SceneObject& skeleton) {
  // Two passes, first for the wearer's own entry and then for one whose wearer is gone. In a
  // single pass a free entry further ahead could be taken before its own.
  for (const SceneObject* const wearer : {&skeleton, static_cast<const SceneObject*>(nullptr)}) {
    for (MeshState& state : meshCombinePool) {
      if (state.relate.Get() == wearer) return state;
    }
  }
  // The new entry has no wearer until CombineObject sets one. The reference holds only until the
  // pool grows again.
  return meshCombinePool.emplace_back(std::make_shared<Mesh>());
}

std::string EquipmentManager::GetDefaultEquip(const std::string& id) {
  const auto index = WearIndexOf(id);
  return index ? std::string(kDefaultPieces[*index]) : "";
}

// ---- The suits of other players

std::string EquipmentManager::GetEquipFix(const std::string& suit) {
  const auto isKnown = [](const std::string& id) {
    return id == kEmptyPlace || IsModifier(id) || CheckEquipExsist(id);
  };
  // One unknown piece of clothing replaces the whole suit, not just that piece. Modifiers pass by
  // their number alone, without a row.
  return std::ranges::all_of(Split(suit, '*'), isKnown) ? suit : std::string(kFallbackSuit);
}

EquipmentList EquipmentManager::GetSuitPieces(const std::string& suit) {
  EquipmentList pieces;
  for (const std::string& id : Split(suit, '*')) {
    if (id == kEmptyPlace || !WearIndexOf(id)) continue;
    // A piece whose bundle isn't ready is shown as the default of its slot, for example "101" for
    // "103", so the figure never waits for it.
    const bool isReady = BundlesManager::Instance().CheckEquipReady(id);
    if (const EquipmentEntity* const row = GetEntity(isReady ? id : GetDefaultEquip(id))) pieces.push_back(row);
  }
  return pieces;
}

EquipmentList EquipmentManager::GetRandomSuit(const std::string& suits) {
  const std::vector<std::string> choices = Split(suits, '|');
  const std::string& chosen = choices[choices.size() > 1 ? Random().Range(0, static_cast<int>(choices.size())) : 0];
  EquipmentList named;
  for (const std::string& id : Split(chosen, ',')) {
    const EquipmentEntity* const row = IsModifier(id) ? nullptr : GetEntity(id);
    if (row) named.push_back(row);
  }

  EquipmentList suit;
  std::array<bool, kPiecesOfSuit> isTaken{};
  const auto take = [&](const EquipmentEntity& row) {
    const auto index = WearIndexOf(row.id);
    // The exchange marks the slot and tells whether it was taken before, so the first piece for a
    // slot stays. In CreateSuitPlay it is the last.
    if (index && !std::exchange(isTaken[*index], true)) suit.push_back(&row);
  };
  // The named pieces go first, so that the table fills only what they leave open. With "2,102" the
  // first gloves and the first trousers of the table are added.
  for (const EquipmentEntity* const row : named) take(*row);
  if (suit.size() == isTaken.size()) return named;
  for (const EquipmentEntity& row : ConfigManager::Instance().lstEquipmentEntity) take(row);
  return suit;
}
