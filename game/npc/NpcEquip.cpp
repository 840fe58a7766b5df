#include "game/npc/NpcEquip.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/core/GameMode.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NpcEquipEntity.h"
#include "game/effects/Debris.h"
#include "game/npc/LetFall.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"

void NpcEquip::OnCreate() {
  root = Object().Child("root");
  GameObjectUtil::SetLayer(Object(), Layer_NpcEquip);
}

void NpcEquip::Init(NpcController& npc, const NpcEquipEntity& row, std::string_view /*param*/) {
  npcCtrl = &npc;
  entity = &row;
}

bool NpcEquip::Unload() {
  const bool isFilmed = npcCtrl && npcCtrl->filmedFrom;
  if (entity->container == kOnBack && !entity->abandon) return false;  // its straps hold
  if (IsPinnedOn()) return false;
  if (entity->container == kOnHead && !entity->abandon && isFilmed) return false;  // pulled over his ears
  if (EnclosesHim() && IsSeenThrough()) {
    After(Wait::Frames(1), [this] { Unload(); });
    return true;
  }
  Fasten(false);
  // Cut, they would stand out like rods.
  SceneObject* const cords = Object().Descendant("cords");
  if (cords) cords->SetActive(false);
  const Vec3 toLens = isFilmed ? Normalize(Flat(*npcCtrl->filmedFrom - npcCtrl->Object().Position())) : Vec3::Zero;
  if (EnclosesHim()) {
    Bursting shell = kBroken;
    shell.pieces = 200;  // small ones, or they would hide how he falls
    shell.share = 0.22f;
    shell.headStart = 0.14f;
    constexpr float kTowardsLens = 0.7f;  // metres: a piece right before it would hide him
    const Vec3 middle = npcCtrl->animator->Bone(HumanBone::Chest)->Position();
    ThrowPieces(Object(), middle + toLens * kTowardsLens, shell);
    Destroy(Object());
    return true;
  }
  // Backwards. In his film it would else come down before his face.
  const Quat wearer = npcCtrl ? npcCtrl->Object().Rotation() : Quat();
  const Quat toss = toLens == Vec3::Zero ? wearer : Quat::LookRotation(toLens);
  const Quat aside = Quat::Euler(0, entity->container == kOnHead ? -55 : 0, 0);  // or he would fall under his hat
  // In slow motion, or after an X-ray, his head would be seen to stick through it.
  constexpr float kCrown = 0.16f;  // metres
  constexpr float kWholeHead = 0.42f;
  if (isFilmed && entity->container == kOnHead && (CoversHisFace() || IsSeenThrough())) {
    Object().SetPosition(Object().Position() + Vec3::Up * (CoversHisFace() ? kWholeHead : kCrown));
  }
  // What hung below him falls ahead of him, or he would come down through it.
  constexpr float kHigh = 6;  // metres
  constexpr float kAheadOfHim = 4;
  if (cords && !Physics().RayNearest({Object().Position(), -Vec3::Up}, kHigh, LayerMask::Of({Layer_Scene}))) {
    LetFall(Object(), toss * Quat::Euler(0, 0, 180), kAheadOfHim);
  } else {
    LetFall(Object(), toss * aside);
  }
  if (entity->container == kOnHead) LetFloat(Object());
  constexpr float kSecondsOnGround = 3;
  if (CurrentMode().rules.droppedPropsVanish) {
    After(Wait::Seconds(kSecondsOnGround), [this] { Destroy(Object()); });
  }
  return true;
}

// As he stands in it: at the hit he already moves. A paraglider hangs below his wing.
bool NpcEquip::EnclosesHim() const {
  constexpr float kFromChest = 0.5f;  // metres to his hips, and to the crown of his head
  const auto* const shown = Object().FindBelow<MeshRenderer>();
  if (!entity->abandon || entity->container != kOnChest || !shown || !shown->mesh) return false;
  const Bounds& bounds = shown->mesh->LocalBounds();
  return bounds.min.y < -kFromChest && bounds.max.y > kFromChest;
}

bool NpcEquip::CoversHisFace() const {
  constexpr float kChin = 0.2f;  // metres below the middle of his head; a party hat's string ends above it
  const auto* const shown = Object().FindBelow<MeshRenderer>();
  return shown && shown->mesh && shown->mesh->LocalBounds().min.y < -kChin;
}

// A flower, or his medals.
bool NpcEquip::IsPinnedOn() const {
  constexpr float kLargest = 0.3f;  // metres
  const auto* const shown = Object().FindBelow<MeshRenderer>();
  return !entity->abandon && entity->container == kOnChest && shown && shown->mesh &&
         Length(shown->mesh->LocalBounds().Size()) < kLargest;
}

// Under the X-ray, where there is nothing of it that could burst.
bool NpcEquip::IsSeenThrough() const {
  const auto* const shown = Object().FindBelow<MeshRenderer>();
  return shown && !shown->sharedMaterials.empty() && shown->sharedMaterials.front()->ShaderName() != "Lit";
}

void NpcEquip::SetVisable(bool visible) {
  if (root) root->SetActive(visible);
  Fasten(visible);
}

bool NpcEquip::IsLostBy(const NpcController& person) const {
  return npcCtrl.Get() == &person && !Object().FindAbove<NpcController>();
}

// The straps of what hangs on his back lie on his clothes.
void NpcEquip::Fasten(bool worn) const {
  if (entity->container != kOnBack || !npcCtrl || !npcCtrl->npcModelCtrl) return;
  for (const auto& body : {npcCtrl->npcModelCtrl->smr_Default, npcCtrl->npcModelCtrl->smr_Threshold}) {
    if (!body) continue;
    for (const std::shared_ptr<Material>& clothes : body->Materials()) clothes->SetFloat("_Straps", worn ? 1 : 0);
  }
}

bool IsHat(std::string_view equipId) {
  const NpcEquipEntity* const row = ConfigManager::Instance().GetNpcEquipEntity(equipId);
  return row && row->container == NpcEquip::kOnHead;
}

bool WearsHat(const NpcController& person) {
  return std::ranges::any_of(person.defaultEquips, IsHat) ||
         std::ranges::any_of(person.equipConfs, IsHat, &NpcController::EquipConf::id);
}
