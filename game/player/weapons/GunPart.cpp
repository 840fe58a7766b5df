/*
 * Finds the renderer of a weapon part and has the weapon manager make its materials glow, one glow
 * at a time.
 */
#include "game/player/weapons/GunPart.h"

#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/progression/weapons/WeaponManager.h"

void GunPart::OnCreate() {
  if (!m_Renderer) m_Renderer = Object().FindBelow<Renderer>();
}

void GunPart::PlayHighlightEffect() {
  if (isHighlighting || !m_Renderer || m_Renderer->Materials().empty()) return;
  isHighlighting = true;
  // The part may be destroyed before the glow ends, so the callback checks its reference first.
  WeaponManager::Instance().PlayUpgradeHighlight(m_Renderer->Materials(), [self = Ref(this)] {
    if (self) self->isHighlighting = false;
  });
}
