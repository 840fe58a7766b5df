#include "game/player/weapons/BulletBomb.h"

#include <algorithm>

#include "engine/animation/HumanBone.h"
#include "engine/physics/Collider.h"
#include "game/core/ConstsHelper.h"
#include "game/mission/MissionCtrl.h"
#include "game/npc/NpcController.h"
#include "game/npc/props/PropBase.h"

namespace {

// The push comes from so far below the burst, and so throws people upwards.
constexpr float kPushDepth = 1.5f;

Blow SplashOn(const NpcController& npc, Vec3 burst, float damage) {
  const SceneObject* const bone = npc.BoneNode(HumanBone::Spine);
  const SceneObject& pushed = bone ? *bone : npc.Object();
  return {.damage = damage,
          .point = npc.Object().Position(),
          .collider = pushed.Find<Collider>(),
          .force = ConstsHelper::PlayerBulletForce,
          .direction = Normalize(pushed.Position() - (burst - Vec3::Up * kPushDepth)),
          .hitType = HitType::BulletSpread};
}

}  // namespace

void BulletBomb::Burst(const MissionCtrl& mission) const {
  const auto reaches = [this](const auto& thing) {
    return thing && Distance(thing->Object().Position(), point) <= radius;
  };
  // Copies, because a blow may change the mission's lists.
  for (const Ref<NpcController>& npc : std::vector(mission.AllNpcList)) {
    if (reaches(npc) && std::ranges::count(spared, npc.Get()) == 0) npc->OnHit(SplashOn(*npc, point, damage()));
  }
  for (const Ref<PropBase>& prop : std::vector(mission.AllPropList)) {
    if (reaches(prop)) prop->OnHit(ByPlayer::Yes);
  }
}
