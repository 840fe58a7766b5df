/*
 * Shows and sounds the explosion of a bullet at the point it is given.
 */
#include "game/player/weapons/SniperSpreadCtrl.h"

#include "game/core/AudioManager.h"
#include "game/effects/EffectManager.h"

namespace {

constexpr char kEffect[] = "147";
constexpr float kScale = 1.5f;
constexpr float kSeconds = 3;
constexpr float kLowestHeight = 0.5f;  // or the street would cut the burst in half

}  // namespace

void SniperSpreadCtrl::CreateBulletBombEffect(Vec3 point) {
  // A hit at height 0.1 is drawn at 0.5 and one at 3 stays at 3; the sound keeps the true point.
  const Vec3 raised{point.x, std::max(point.y, kLowestHeight), point.z};
  EffectManager::Instance().PlayEffect(kEffect, nullptr, raised, Vec3::Zero, kScale, kSeconds);
  AudioManager::Instance().PlaySound3D(GameSound::YoutongBomb, point);
}
