/*
 * Adds smoke to the bomb's blast and, if effectID is set, an effect inside effectContainer. An ID
 * without a container only logs an error.
 */
#include "game/npc/props/PropKZMB.h"

#include "game/core/DebugUtil.h"
#include "game/effects/EffectManager.h"

namespace {

constexpr std::string_view kPanelSmoke = "106";
constexpr float kPanelSmokeScale = 0.2f;

}  // namespace

void PropKZMB::Trigger() {
  PropBomb::Trigger();
  PlayOn(&Object(), kPanelSmoke, Vec3::Zero, kPanelSmokeScale);
  if (effectID.empty()) return;
  if (effectContainer) {
    EffectManager::Instance().PlayEffect(effectID, effectContainer.Get(), Vec3::Zero, Vec3::Zero, 1, effectDuration);
  } else {
    DebugUtil::LogError("控制面板特效生成点不存在！");
  }
}
