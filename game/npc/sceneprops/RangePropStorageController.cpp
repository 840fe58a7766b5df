/*
 * Plays a hazard's effects and sounds once in Init, then strikes the people within the prop's
 * damageRadius at intervals from OnFrame. Init has to come before the first strike, which reads
 * that radius through propCtrl. A bomb switches the component off as it strikes, while current and
 * gas go on.
 */
#include "game/npc/sceneprops/RangePropStorageController.h"

#include "engine/base/Clock.h"
#include "game/combat/MissionCtrl.h"
#include "game/combat/Within.h"
#include "game/effects/EffectManager.h"
#include "game/npc/BlastBlow.h"
#include "game/npc/NpcController.h"
#include "game/npc/TorsoBlow.h"
#include "game/npc/sceneprops/PlayWorldSound.h"
#include "game/npc/sceneprops/SceneRangePropController.h"

namespace {

constexpr float kTickSeconds = 0.1f;
constexpr float kHazardDamage = 9999;
constexpr float kBombForce = 60;
constexpr float kHumDelay = 1;

struct HazardEffect {
  const char* id;
  Vec3 offset;
  Vec3 angles;
  float scale;
  float seconds;  // 0 is endless
};

constexpr HazardEffect kFireball{"101", {}, {}, 1, 3};
constexpr HazardEffect kSparks{"111", {0, 0.1f, 0}, {}, 1, 5};
constexpr HazardEffect kScorchSmoke{"120", {0, 0.1f, 0}, {}, 1, 0};
constexpr HazardEffect kSplash{"140", {0, 1, 0}, {}, 1, 3};
constexpr HazardEffect kGasJet{"141", {0, 0.5f, 0}, {0, 180, 90}, 1, 0};
constexpr HazardEffect kGasCloud{"142", {}, {}, 0.6f, 0};

// With a parent, `place` is in its space.
void Play(const HazardEffect& effect, SceneObject* parent, Vec3 place) {
  EffectManager::Instance().PlayEffect(effect.id, parent, place + effect.offset, effect.angles, effect.scale,
                                       effect.seconds);
}

}  // namespace

void RangePropStorageController::Init(SceneRangePropController& prop, Type hazard) {
  propCtrl = &prop;
  type = hazard;
  const Vec3 place = Object().Position();
  switch (type) {
    case Type::Bomb:
      Play(kFireball, nullptr, place);
      PlayWorldSound(GameSound::YoutongBomb, place);
      break;
    case Type::Electric:
      Play(kSparks, nullptr, place);
      Play(kScorchSmoke, nullptr, place);
      AudioManager::Instance().PlaySound3D(GameSound::DianxiangBomb, place);
      // The place is captured by value, so the delayed hum needs nothing from this component.
      After(Wait::Seconds(kHumDelay), [place] { AudioManager::Instance().PlaySound3D(GameSound::Electric, place); });
      break;
    case Type::Gas:
      Play(kSplash, nullptr, place);
      Play(kGasJet, &Object(), Vec3::Zero);
      Play(kGasCloud, &Object(), Vec3::Zero);
      break;
    // Left enabled, a hazard of no type would kill as current, because Hurt takes whatever is
    // neither Bomb nor Gas for Electric.
    case Type::None: SetEnabled(false); break;
  }
}

void RangePropStorageController::OnFrame() {
  // The frame that fills the timer does not strike yet; the next one does. With frames of 0.04 s
  // the timer reads 0.04, 0.08 and 0.12, and the fourth frame strikes.
  if (timer < kTickSeconds) {
    timer += Time().Delta();
    return;
  }
  timer = 0;
  // The rest of this call still runs, so the bomb gets its one strike. Without a mission that
  // strike is lost, not put off.
  if (type == Type::Bomb) SetEnabled(false);
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  for (const Ref<NpcController>& npc : Within(mission->AllNpcList, Object().Position(), propCtrl->damageRadius)) {
    if (npc) Hurt(*npc);
  }
}

void RangePropStorageController::Hurt(NpcController& npc) const {
  if (type == Type::Bomb) {
    npc.OnHit(BlastBlow(npc, Object().Position(), kHazardDamage, kBombForce, HitType::Bomb));
  } else {
    npc.OnHit(TorsoBlow(npc, kHazardDamage, 0, type == Type::Gas ? HitType::Gas : HitType::Electric));
  }
}
