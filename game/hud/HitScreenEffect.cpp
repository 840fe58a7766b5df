/*
 * Shows a short flash at each hit and a lasting sign at low health. `Hurt` picks one of two flash
 * pictures and starts `curTime`, which `OnFrame` counts down while it fades them. `ShowLasting`
 * depends on health alone, so it runs after hits, after healing and at each show.
 */
#include "game/hud/HitScreenEffect.h"

#include "engine/base/Clock.h"
#include "engine/ui/Ui.h"
#include "game/core/notifications/FightAddHpAction.h"
#include "game/core/notifications/PlayerInjured.h"
#include "game/player/PlayerController.h"

namespace {

constexpr float kSlightFrom = 0.6f;
constexpr float kSeriousUpTo = 0.3f;
// A flash stays at full strength for 0.4 seconds, then fades over the remaining 0.8.
constexpr float kHoldSeconds = 1.2f;
constexpr float kFadeSeconds = 0.8f;   // the last of those
constexpr float kScratchAlpha = 0.4f;  // of the slight one, at full health

// Without a player health counts as full, so no lasting sign appears.
float Health() { return PlayerController::Instance ? PlayerController::Instance->HpPercent() : 1; }

}  // namespace

void HitScreenEffect::Init(ui::Panel& overlays, ui::Transition& lowHealth) {
  slight = &overlays.Child("slight");
  medium = &overlays.Child("medium");
  serious = &overlays.Child("serious");
  warning = &lowHealth;
  EngineNotifications::PlayerInjured.Add(this, &HitScreenEffect::Hurt);
  EngineNotifications::FightAddHpAction.Add(this, &HitScreenEffect::ShowLasting);
  Show();
}

void HitScreenEffect::Show() {
  Hide();
  ShowLasting();
}

void HitScreenEffect::Hurt() {
  curTime = kHoldSeconds;
  slight->SetVisible(Health() >= kSlightFrom);
  medium->SetVisible(Health() < kSlightFrom);
  ShowLasting();
}

void HitScreenEffect::ShowLasting() {
  serious->SetVisible(Health() <= kSeriousUpTo);
  if (Health() >= kSeriousUpTo) {
    warning->Stop();
  } else if (!warning->IsPlaying()) {
    warning->PlayEndless();
  }
}

void HitScreenEffect::Hide() {
  curTime = 0;
  slight->SetVisible(false);
  medium->SetVisible(false);
}

void HitScreenEffect::OnFrame() {
  if (curTime <= 0) return;
  curTime -= Time().Delta();
  const float alpha = Clamp01(curTime / kFadeSeconds);
  // The slight flash is weaker the healthier the player is: at 0.8 health the inner share is 0.5,
  // which gives 0.7 of the fade's alpha; at 0.6 it is the full alpha.
  slight->SetAlpha(alpha * Lerp(1, kScratchAlpha, Clamp01((Health() - kSlightFrom) / (1 - kSlightFrom))));
  medium->SetAlpha(alpha);
  if (curTime <= 0) Hide();
}
