#include "game/hud/HitScreenEffect.h"

#include "engine/base/Clock.h"
#include "engine/ui/objects/Panel.h"

namespace {

constexpr float kSlightFrom = 0.6f;
constexpr float kSeriousUpTo = 0.3f;
constexpr float kHoldSeconds = 1.2f;
constexpr float kFadeSeconds = 0.8f;   // the last of those
constexpr float kScratchAlpha = 0.4f;  // of the slight one, at full health

}  // namespace

void HitScreenEffect::Init(ui::Panel& overlays) {
  slight = &overlays.Child("slight");
  medium = &overlays.Child("medium");
  serious = &overlays.Child("serious");
  Hide();
}

void HitScreenEffect::HurtShow(float health) {
  curTime = kHoldSeconds;
  slight->SetVisible(health >= kSlightFrom);
  medium->SetVisible(health < kSlightFrom);
  ShowLasting(health);
}

void HitScreenEffect::ShowLasting(float health) {
  curPlayerHp = health;
  serious->SetVisible(health <= kSeriousUpTo);
}

void HitScreenEffect::Hide() {
  curTime = 0;
  slight->SetVisible(false);
  medium->SetVisible(false);
  if (curPlayerHp > kSeriousUpTo) serious->SetVisible(false);
}

void HitScreenEffect::OnFrame() {
  if (curTime <= 0) return;
  curTime -= Time().Delta();
  const float alpha = Clamp01(curTime / kFadeSeconds);
  slight->SetAlpha(alpha * Lerp(1, kScratchAlpha, Clamp01((curPlayerHp - kSlightFrom) / (1 - kSlightFrom))));
  medium->SetAlpha(alpha);
  if (curTime <= 0) Hide();
}
