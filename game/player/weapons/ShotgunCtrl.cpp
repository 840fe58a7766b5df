#include "game/player/weapons/ShotgunCtrl.h"

#include <algorithm>
#include <utility>

#include "engine/physics/PhysicsWorld.h"
#include "game/combat/HitInfo.h"
#include "game/combat/IHitAble.h"
#include "game/player/weapons/BulletPath.h"

namespace {

constexpr int kPelletsInRing = 7;
constexpr int kPellets = kPelletsInRing + 1;
constexpr float kRingAngle = 0.3f;  // degrees off the aim: the ring is as wide as a chest at 30 metres

// The last pellet is the one in the middle.
Ray PelletRay(const Ray& aim, int pellet) {
  if (pellet == kPelletsInRing) return aim;
  const Quat round = Quat::AngleAxis(360.0f * static_cast<float>(pellet) / kPelletsInRing, Vec3::Forward);
  return {aim.origin, Quat::LookRotation(aim.direction) * round * Quat::Euler(kRingAngle, 0, 0) * Vec3::Forward};
}

// A target that was met before keeps one record: the new one, with the damage of both.
void Merge(WeaponController::HitInfos& records, const std::shared_ptr<HitInfo>& record) {
  const auto earlier = std::ranges::find_if(records, [&](const std::shared_ptr<HitInfo>& other) {
    return record->hitAble && other->hitAble && other->hitAble->GetName() == record->hitAble->GetName();
  });
  if (earlier != records.end()) {
    record->damage += (*earlier)->damage;
    records.erase(earlier);
  }
  records.push_back(record);
}

bool BeginsOnPerson(const std::vector<RayHit>& hits) { return !hits.empty() && IsOnPerson(hits.front()); }

}  // namespace

void ShotgunCtrl::LogicShoot(const Ray& ray, LayerMask mask) {
  HitInfos records;
  std::vector<RayHit> shown;  // of the pellet that stands for all: the last to meet a person, or else anything
  for (int pellet = 0; pellet < kPellets; ++pellet) {
    std::vector<RayHit> hits = CastBullet(PelletRay(ray, pellet), mask);
    for (const std::shared_ptr<HitInfo>& record : RecordHits(hits)) {
      record->damage /= kPellets;
      Merge(records, record);
    }
    if (BeginsOnPerson(hits) || (!hits.empty() && !BeginsOnPerson(shown))) shown = std::move(hits);
  }
  Discharge(ray, shown, records);
}
