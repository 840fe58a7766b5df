/*
 * Sets off a fuse box: it reports the event, sparks and smokes, and deals one electric hit to the
 * NPCs in its radius. There is no later round, unlike with a gas tank.
 */
#include "game/npc/props/PropElectric.h"

#include "game/core/AudioManager.h"
#include "game/core/notifications/ExtraPropTrigger.h"
#include "game/effects/EffectManager.h"
#include "game/npc/props/ExtraPropType.h"

namespace {

// Serves twice: added to the prop's position for the sparks, which have no parent, and passed to
// Billow for the smoke.
constexpr Vec3 kFuses{0, 0.35f, 0};
constexpr std::string_view kSparks = "111";
constexpr float kSparksScale = 2;
constexpr float kSparksSeconds = 1.5f;
constexpr std::string_view kSmoke = "120";
constexpr float kSmokeScale = 0.4f;
constexpr float kSmokeSeconds = 5;

}  // namespace

void PropElectric::Trigger() {
  PropHazard::Trigger();
  EngineNotifications::RaiseExtraPropTriggerAction(ExtraPropType::电箱);
  AudioManager::Instance().PlaySound3D(GameSound::DianxiangBomb, Object().Position());
  EffectManager::Instance().PlayEffect(kSparks, nullptr, Object().Position() + kFuses, Vec3::Zero, kSparksScale,
                                       kSparksSeconds);
  Billow(kSmoke, kFuses, kSmokeScale, kSmokeSeconds);
  KillAllWithin(HitType::Electric);
}
