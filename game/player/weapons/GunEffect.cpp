/*
 * Drives the effects on a gun's model. OnCreate starts the body effect and prepares one reload
 * effect for each container, which PlayReloadEffects then starts together. UpdateBulletCount picks
 * the counter's colour from the share of rounds left.
 */
#include "game/player/weapons/GunEffect.h"

#include "engine/base/Text.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/ResourceCache.h"
#include "game/effects/EffectManager.h"

namespace {

// Shares of a full clip.
constexpr float kRedUpTo = 0.34f;
// In a clip of 30, 10 rounds (0.33) are red, 11 (0.37) to 20 (0.667) yellow, and 21 (0.7) green.
constexpr float kYellowUpTo = 0.67f;

void ShowCounter(const Ref<ParticleSystem>& counter, const Ref<ParticleSystem>& digits, bool shown, int count) {
  if (counter) {
    counter->Object().SetActive(shown);
    shown ? counter->Play() : counter->Stop();
  }
  // Digits are changed only in the colour that is shown, and only if their material has the
  // texture slot. A count of 7 loads "Tex_num_07".
  if (!shown || !digits || !digits->OwnMaterial().HasProperty("_MainTex")) return;
  digits->OwnMaterial().SetTexture("_MainTex", LoadAsset<Texture>(Format("Textures/Tex_num_0{0}", count)));
}

}  // namespace

void GunEffect::OnCreate() {
  EffectManager& effects = EffectManager::Instance();
  if (bodyEffectContainer) effects.PlayEffect(bodyEffectID, &*bodyEffectContainer, Vec3::Zero, Vec3::Zero, 1, 0);
  for (const Ref<SceneObject>& container : reloadEffectContainerList) {
    if (!container) continue;
    reloadEffectCtrlList.emplace_back(
        effects.InitEffect(reloadEffectID, &*container, Vec3::Zero, Vec3::Zero, 1, reloadEffectDuration));
  }
}

void GunEffect::PlayReloadEffects() {
  for (const Ref<EffectController>& effect : reloadEffectCtrlList) {
    if (effect) effect->Play();
  }
}

void GunEffect::UpdateBulletCount(int total, int current) {
  const float share = total > 0 ? static_cast<float>(current) / static_cast<float>(total) : 0;
  // The three ranges don't overlap, so showing one colour hides the other two. A total of 0 gives
  // a share of 0, which is red.
  ShowCounter(bulletTotalRed, bulletCountLeftRed, share <= kRedUpTo, current);
  ShowCounter(bulletTotalYellow, bulletCountLeftYellow, share > kRedUpTo && share <= kYellowUpTo, current);
  ShowCounter(bulletTotalGreen, bulletCountLeftGreen, share > kYellowUpTo, current);
}
