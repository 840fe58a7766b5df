/*
 * Hands out bullets, tracers and the mask, and reuses them where it can. `CreateBullet` checks the
 * limit, takes a resting bullet or clones a template, and gives it a start and an end that depend
 * on whom it is meant for. A bullet rests when its object is inactive, which is what both the
 * count and the reuse go by. Tracers come from two pools that `OnCreate` sets up, so it must run
 * before the first `PlayFireLine`.
 */
#include "game/npc/PoolManager.h"

#include <algorithm>
#include <limits>

#include "engine/base/Random.h"
#include "engine/scene/Clone.h"
#include "game/core/AsyncPool.h"
#include "game/core/GameObjectUtil.h"
#include "game/effects/FireLine.h"
#include "game/effects/Mask.h"
#include "game/npc/NpcBullet.h"

namespace {

constexpr int kTracersMadeAhead = 5;

// Metres.
constexpr float kShortestTracer = 5;
constexpr float kFlightSeenByPlayer = 3;
constexpr float kSpreadAtPlayer = 0.05f;
constexpr Vec3 kBelowTheEye{0, -0.1f, 0};
constexpr Vec3 kFeetToBelly{0, 1, 0};

}  // namespace

void PoolManager::OnCreate() {
  const auto makePool = [this](const std::string& tracer) {
    return &AsyncPool::Init(&Object(), tracer + "_Root", "Prefabs/Bullet/" + tracer, kTracersMadeAhead);
  };
  fireLine_Gatling = makePool("FireLine_Gatling");
  fireLine_PlayerSniper = makePool("FireLine_PlayerSniper");
}

PoolManager::NpcBulletType PoolManager::GetBulletType(NpcGunCategory category) {
  if (category == NpcGunCategory::Rifle) return NpcBulletType::Rifle;
  if (category == NpcGunCategory::Pistol) return NpcBulletType::Pistol;
  // Every category other than rifle and pistol shoots as a sniper.
  return NpcBulletType::Sniper;
}

void PoolManager::CreateBullet(NpcBulletTarget target, NpcBulletType type, Vec3 start, Vec3 end, Callback arrived) {
  // Checked before `GetBullet`, so that a refused shot doesn't clone anything. `arrived` is
  // dropped with it.
  if (GetBulletVisableCount(target, type) >= GetBulletsMaxLimit(target, type)) return;
  NpcBullet* const bullet = GetBullet(target, type);
  if (!bullet) return;
  bullet->Init(GetBulletBornPos(target, start, end), GetBulletEndPos(target, type, end), std::move(arrived));
}

int PoolManager::GetBulletVisableCount(NpcBulletTarget target, NpcBulletType type) const {
  const auto pool = bulletPools.find({target, type});
  if (pool == bulletPools.end()) return 0;
  const auto isFlying = [](const Ref<NpcBullet>& bullet) { return bullet && bullet->Object().IsActive(); };
  return static_cast<int>(std::ranges::count_if(pool->second, isFlying));
}

int PoolManager::GetBulletsMaxLimit(NpcBulletTarget target, NpcBulletType type) const {
  const bool isCapped = target == NpcBulletTarget::Player && type == NpcBulletType::Rifle;
  // The highest int stands for no limit.
  return isCapped ? Rifle2PlayerBulletLimit : std::numeric_limits<int>::max();
}

Vec3 PoolManager::GetBulletBornPos(NpcBulletTarget target, Vec3 start, Vec3 end) {
  // The start lies three metres before the end, on the line from the muzzle: with the muzzle 20
  // metres away, the bullet appears after 17. It is reckoned from the end before any spread.
  return target == NpcBulletTarget::Npc ? start : end - Normalize(end - start) * kFlightSeenByPlayer;
}

Vec3 PoolManager::GetBulletEndPos(NpcBulletTarget target, NpcBulletType type, Vec3 end) {
  if (target == NpcBulletTarget::Npc) return end + kFeetToBelly;
  // A sniper's bullet has no spread; the other types stray by up to 5 centimetres along each axis.
  if (type == NpcBulletType::Sniper) return end + kBelowTheEye;
  const auto stray = [] { return Random().Range(-kSpreadAtPlayer, kSpreadAtPlayer); };
  return end + Vec3{stray(), stray(), stray()};
}

NpcBullet* PoolManager::GetBullet(NpcBulletTarget target, NpcBulletType type) {
  std::vector<Ref<NpcBullet>>& pool = bulletPools[{target, type}];
  for (const Ref<NpcBullet>& bullet : pool) {
    if (bullet && !bullet->Object().IsActive()) return &*bullet;
  }
  const auto& templates = target == NpcBulletTarget::Npc ? Bullet2Npc : Bullet2Player;
  // The templates must be authored in the order of `NpcBulletType`: pistol, rifle, sniper. `at`
  // throws if one is missing from the list.
  NpcBullet* const made = Clone(*templates.at(static_cast<size_t>(type))).Find<NpcBullet>();
  pool.emplace_back(made);
  return made;
}

void PoolManager::PlayFireLine(FireLineType type, Vec3 start, Vec3 end, Callback arrived) {
  FireLine* const tracer = Distance(start, end) >= kShortestTracer ? GetFireLine(type) : nullptr;
  if (tracer) return tracer->Init(start, end, std::move(arrived));
  // Reached when the way is too short or the pool gave no tracer. `arrived` was not moved from on
  // this path, so the shot still takes effect.
  if (arrived) arrived();
}

FireLine* PoolManager::GetFireLine(FireLineType type) {
  return (type == FireLineType::Gatling ? fireLine_Gatling : fireLine_PlayerSniper)->GetObject<FireLine>();
}

void PoolManager::ShowMask(Callback dark) {
  // It goes with the scene in which it was made.
  if (!mask) mask = GameObjectUtil::Clone(*maskPrefab, nullptr).Find<Mask>();
  mask->ShowMask(std::move(dark));
}

void PoolManager::HideMask(Callback clear) {
  // Without a mask `clear` is not called, so nothing may depend on it before the first showing.
  if (mask) mask->HideMask(std::move(clear));
}
