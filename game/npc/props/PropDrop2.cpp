#include "game/npc/props/PropDrop2.h"

#include <algorithm>

#include "engine/physics/Rigidbody.h"
#include "game/core/AudioManager.h"
#include "game/npc/NpcController.h"
#include "game/player/effects/EffectManager.h"

namespace {

constexpr std::string_view kRingBelow = "181";
constexpr std::string_view kDust = "180";
constexpr float kDustSeconds = 3;
constexpr float kSlipSpeed = 0.08f;  // metres a second
constexpr float kPersonHeight = 1.8f;
constexpr float kFlattest = 0.2f;  // of that height

}  // namespace

// It presses its victims flat as it comes down. Nobody falls as fast as a load, so a head would stand out of its lid.
void PropDrop2::OnLateFrame() {
  PropLoad::OnLateFrame();
  for (const Ref<NpcController>& victim : killedList) {
    if (!victim) continue;
    SceneObject& figure = victim->Object();
    const float room = (Object().Position().y - figure.Position().y) / kPersonHeight;
    Vec3 scale = figure.LocalScale();
    scale.y = std::min(scale.y, std::max(room, kFlattest));
    figure.SetLocalScale(scale);
  }
}

void PropDrop2::ShowRing() { PlayRing(kRingBelow, 1); }

void PropDrop2::Release() {
  body->useGravity = slipSeconds <= 0;
  if (body->useGravity) return;
  body->velocity = Vec3::Up * -kSlipSpeed;
  if (slipSound) AudioManager::Instance().PlaySound2D(slipSound);
  After(Wait::Seconds(slipSeconds), [this] { body->useGravity = true; });
}

void PropDrop2::OnLanded() {
  EffectManager::Instance().PlayEffect(kDust, nullptr, Object().Position(), Vec3::Zero, 1, kDustSeconds);
  AudioManager::Instance().PlaySound3D(GameSound::PropJZX, Object().Position());
}
