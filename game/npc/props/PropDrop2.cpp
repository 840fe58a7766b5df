#include "game/npc/props/PropDrop2.h"

#include "engine/physics/Rigidbody.h"
#include "game/core/AudioManager.h"
#include "game/player/effects/EffectManager.h"

namespace {

constexpr std::string_view kRingBelow = "181";
constexpr std::string_view kDust = "180";
constexpr float kDustSeconds = 3;

}  // namespace

void PropDrop2::ShowRing() { PlayRing(kRingBelow, 1); }

void PropDrop2::Release() { body->useGravity = true; }

void PropDrop2::OnLanded() {
  EffectManager::Instance().PlayEffect(kDust, nullptr, Object().Position(), Vec3::Zero, 1, kDustSeconds);
  AudioManager::Instance().PlaySound3D(GameSound::PropJZX, Object().Position());
}
