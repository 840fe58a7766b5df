/*
 * Settles for a shot at a given target how loud it must at least be and where its bullet flies.
 * The bullets themselves come from `PoolManager`, which shifts the end points given here once
 * more.
 */
#include "game/npc/NpcShot.h"

#include "engine/render/Camera.h"
#include "game/combat/IPlayer.h"
#include "game/npc/NpcController.h"
#include "game/npc/PoolManager.h"

float LeastVolumeOfShotAt(const SceneObject* target) {
  constexpr float kAtPlayer = 0.4f;
  const Ref<IPlayer> player = IPlayer::Current;
  // What is shot at in the player's place may be an object without an `IPlayer` of its own, so it
  // is recognised by its address.
  const bool isAtDrone = player && target == &player->UnderFire();
  return target && (isAtDrone || target->Find<IPlayer>()) ? kAtPlayer : 0;
}

void FireAtKillTarget(const NpcController& shooter, NpcGunCategory category, Vec3 muzzle,
                      const std::function<void()>& onArrival) {
  const SceneObject* const target = shooter.killTarget.Get();
  if (!target) return;

  PoolManager& pool = PoolManager::Instance();
  const PoolManager::NpcBulletType type = PoolManager::GetBulletType(category);
  if (const auto* const player = target->Find<IPlayer>()) {
    const SceneObject& aim = player->UnderFire();
    // The player himself is aimed at in the eye, anything that stands in for him at its own
    // position.
    const Vec3 eye = &aim == &player->CurTransform() ? player->Eye()->Object().Position() : aim.Position();
    pool.CreateBullet(PoolManager::NpcBulletTarget::Player, type, muzzle, eye, onArrival);
  } else if (target->Find<NpcController>()) {
    // This is the person's own position; `GetBulletEndPos` lifts it by a metre to the belly.
    pool.CreateBullet(PoolManager::NpcBulletTarget::Npc, type, muzzle, target->Position(), onArrival);
  }
}
