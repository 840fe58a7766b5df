/*
 * Plays a glow and then a burst over an upgrade bar. In creates the component once for each
 * holder, with both effects switched off, and SetLevelUp starts the routine that switches them on
 * in turn.
 */
#include "game/arsenal/parts/PartsBarEffect.h"

#include "engine/scene/Template.h"
#include "engine/ui/Ui.h"

namespace {

// Canvas units a metre.
constexpr float kGlowScale = 90;
constexpr float kBurstScale = 22;
constexpr float kGlowSeconds = 0.5f;
constexpr float kBurstSeconds = 1;

SceneObject* MakeBarEffect(std::string_view path, float scale, ui::Graph& holder) {
  SceneObject* const effect = CloneTemplate(path, &holder.Host());
  if (!effect) return nullptr;
  effect->SetLocalScale(Vec3::One * scale);
  effect->SetActive(false);
  holder.HoldAlso(*effect);
  return effect;
}

}  // namespace

PartsBarEffect& PartsBarEffect::In(ui::Graph& holder) {
  // Reuses the component already on the host, so repeated calls do not pile up effects.
  if (PartsBarEffect* const made = holder.Host().Find<PartsBarEffect>()) return *made;
  PartsBarEffect& effect = holder.Host().Add<PartsBarEffect>();
  effect.bar = MakeBarEffect("particles/UI/Ui_Loadingbar", kGlowScale, holder);
  effect.boom = MakeBarEffect("particles/UI/UI_bujianshengji", kBurstScale, holder);
  return effect;
}

void PartsBarEffect::SetLevelUp() {
  if (!bar || !boom) return;
  // Stops a run still in progress; otherwise its later steps would switch off the effects of the
  // new one.
  OnDisable();
  playing = StartRoutine(Sparkle());
}

void PartsBarEffect::OnDisable() {
  // A stopped routine cannot reach its own clean-up, so both effects are switched off here.
  playing.Stop();
  if (bar) bar->SetActive(false);
  if (boom) boom->SetActive(false);
}

// Each effect plays from its start when it is switched on.
Routine PartsBarEffect::Sparkle() {
  bar->SetActive(true);
  co_await Wait::Seconds(kGlowSeconds);
  bar->SetActive(false);
  boom->SetActive(true);
  co_await Wait::Seconds(kBurstSeconds);
  boom->SetActive(false);
}
