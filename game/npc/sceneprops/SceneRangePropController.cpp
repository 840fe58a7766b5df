/*
 * Turns a prop that breaks into a hazard. Init picks the kind by row, and DoLogic breaks the model
 * and hands the killing to a RangePropStorageController on a new child object.
 */
#include "game/npc/sceneprops/SceneRangePropController.h"

#include <algorithm>

#include "game/effects/Debris.h"
#include "game/effects/EffectManager.h"
#include "game/npc/Flinch.h"

namespace {

constexpr int kFirstHazardRow = 200;
constexpr char kRingOfDrum[] = "121";
constexpr char kRingOfBox[] = "112";
constexpr float kLeastScale = 0.1f;

}  // namespace

// Row 200 gives Bomb, 201 Electric and 202 Gas; others give None.
void SceneRangePropController::Init() { storageType = KindByRow(kFirstHazardRow, HazardType::Gas); }

void SceneRangePropController::DoLogic() {
  // Comes before Break, which may hide the whole shape.
  if (storageType == HazardType::Bomb && model) ThrowPieces(*model, Object().Position(), {});
  Break();
  Object().AddChild(std::string(NameOf(storageType))).Add<RangePropStorageController>().Init(*this, storageType);
  if (storageType == HazardType::Bomb) DuckFrom(Object().Position());
  MakePanic();
}

void SceneRangePropController::ShowTips() {
  if (storageType == HazardType::None) return;
  ShowOutline();
  if (damageRadiusInvisible) return;
  const char* const ring = storageType == HazardType::Electric ? kRingOfBox : kRingOfDrum;
  // Undoes the object's own scale: radius 5 at scale 2 gives 2.5. The lower bound prevents
  // division by zero.
  const float scale = damageRadius / std::max(Object().LocalScale().x, kLeastScale);
  RegisterTips(EffectManager::Instance().PlayEffect(ring, model.Get(), damageRadiusOffset, Vec3::Zero, scale, 0));
}
