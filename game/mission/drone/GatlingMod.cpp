/*
 * Shows the gun's firing and its heat. `PlayMuzzleFire` sets the barrels to full speed with each
 * shot, and `OnFrame` lets that speed run out, so steady fire keeps them turning without a
 * separate stop. `ShowHeat` tints the barrels' materials.
 */
#include "game/mission/drone/GatlingMod.h"

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/render/Camera.h"
#include "game/effects/EffectManager.h"

namespace {

constexpr char kGatlingFlash[] = "184";
constexpr float kGatlingFlashScale = 0.25f;
constexpr float kGatlingFlashSeconds = 1.5f;
constexpr float kRunDownSeconds = 1.2f;

// Metal begins to glow long after it is hot.
constexpr Color kGlow{1, 0.2f, 0.02f, 1};
constexpr float kGlowsFrom = 0.4f;
constexpr float kBrightestGlow = 0.6f;

}  // namespace

void GatlingMod::OnFrame() { animator->speed = std::max(0.0f, animator->speed - Time().Delta() / kRunDownSeconds); }

void GatlingMod::HandleGatlingModVisable(bool visable) { cam->SetEnabled(visable); }

void GatlingMod::PlayMuzzleFire() {
  animator->speed = 1;
  cases->Play();
  // The flash is made at the first shot and played again for later ones. If none could be made,
  // the next shot tries again.
  if (!muzzleFireEffect) {
    muzzleFireEffect = EffectManager::Instance().InitEffect(kGatlingFlash, muzzlePoint.Get(), Vec3::Zero, Vec3::Zero,
                                                            kGatlingFlashScale, kGatlingFlashSeconds);
    if (!muzzleFireEffect) return;
    // The drone's camera zooms, and would see the flash beside the barrels.
    muzzleFireEffect->SetLayer(muzzlePoint->layer);
  }
  muzzleFireEffect->Play();
}

void GatlingMod::ShowHeat(float share) const {
  const float glow = InverseLerp(kGlowsFrom, 1, share);
  for (const std::shared_ptr<Material>& material : barrels->Materials()) {
    material->SetColor("_AddColor", kGlow);
    // Squaring keeps the glow faint until the heat is nearly full: a share of 0.7 gives a `glow`
    // of 0.5, and so a value of 0.6 * 0.25 = 0.15.
    material->SetFloat("_AddValue", kBrightestGlow * glow * glow);
  }
}
