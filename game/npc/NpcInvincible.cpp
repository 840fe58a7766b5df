/*
 * Lets a shield's rim glow in pulses while its object is active, by writing a new colour to its
 * materials each frame.
 */
#include "game/npc/NpcInvincible.h"

#include "engine/render/Renderer.h"

void NpcInvincible::OnCreate() {
  if (Renderer* const renderer = Object().Find<Renderer>()) renderer->OwnMaterial().SetShader("Shield");
}

void NpcInvincible::ShowInvincibleEffect() {
  progress = 0;
  Object().SetActive(true);
}

void NpcInvincible::HideInvincibleEffect() { Object().SetActive(false); }

void NpcInvincible::OnFrame() {
  Renderer* const renderer = Object().Find<Renderer>();
  if (!renderer) return;

  const Color rim = Lerp(Color::Clear, upgradeFeedbackColor, upgradeFeedbackCurve.Evaluate(progress));
  for (const std::shared_ptr<Material>& material : renderer->Materials()) material->SetColor("_FresnerColor", rim);
  // Wraps round at 1: at 2 pulses a second, a frame of 0.1 s takes 0.9 to 0.1.
  progress = Repeat(progress + Time().Delta() * upgradeFeedbackSpeed, 1);
}
