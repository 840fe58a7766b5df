/*
 * Switches an `Outline` on the same object through a reference that is empty until an `Init`.
 * Before that, the fading show and the hide do nothing.
 */
#include "game/effects/HighlightingCtrl.h"

#include "engine/scene/SceneObject.h"

void HighlightingCtrl::Init() { hlObject = &Object().FindOrAdd<Outline>(); }

void HighlightingCtrl::Init(Color color) {
  Init();
  hlObject->color = color;
}

void HighlightingCtrl::Show(Outline::Fade fade) {
  if (hlObject && !IsShown()) hlObject->SetOn(true, fade);
}

// Needs no `Init` before it, since it does that itself.
void HighlightingCtrl::Show(Color color) {
  if (IsShown()) return;
  Init(color);
  hlObject->SetOn(true);
}

void HighlightingCtrl::Hide() {
  if (IsShown()) hlObject->SetOn(false);
}
