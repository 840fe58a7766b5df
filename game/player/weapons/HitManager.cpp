/*
 * Builds the record of a blow and, for a person's collider, ties it to the bone and the body.
 */
#include "game/player/weapons/HitManager.h"

#include "game/npc/KillMgr.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcModelController.h"

std::shared_ptr<HitInfo> HitManager::InitHitInfo(IHitAble* hitAble, const Blow& blow, Vec3 normal) {
  const auto info = std::make_shared<HitInfo>(HitInfo{blow, hitAble, normal, {}});
  if (!hitAble) info->hitPos = HitPos::None;

  if (auto* const bone = dynamic_cast<NpcCollider*>(hitAble)) {
    info->hitPos = bone->GetHitPos();
    // The marker is made from the record itself, so the body position has to be filled in before
    // this call.
    info->hitPoint = &bone->CreateHitPoint_Normal(*info);
    if (bone->npcModelCtrl) bone->npcModelCtrl->curHitInfo = info;
  }
  return info;
}

bool HitManager::CheckXRayArea(const HitInfo& info) { return KillMgr::CheckXRayArea(info); }
