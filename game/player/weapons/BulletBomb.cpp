/*
 * Deals an explosion's damage to the mission's people within the radius, then tells the props
 * there that the player has hit them.
 */
#include "game/player/weapons/BulletBomb.h"

#include <algorithm>

#include "game/combat/MissionCtrl.h"
#include "game/combat/Within.h"
#include "game/core/ConstsHelper.h"
#include "game/npc/BlastBlow.h"
#include "game/npc/NpcController.h"
#include "game/npc/props/PropBase.h"

void BulletBomb::Burst(const MissionCtrl& mission) const {
  for (const Ref<NpcController>& npc : Within(mission.AllNpcList, point, radius)) {
    // The spared are matched by address. Without this, those struck by the bullet itself would be
    // hurt twice.
    if (!npc || std::ranges::count(spared, npc.Get()) > 0) continue;
    npc->OnHit(BlastBlow(*npc, point, damage(), ConstsHelper::PlayerBulletForce, HitType::BulletSpread));
  }
  for (const Ref<PropBase>& prop : Within(mission.AllPropList, point, radius)) {
    if (prop) prop->OnHit(ByPlayer::Yes);
  }
}
