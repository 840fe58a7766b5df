/*
 * Writes colour and intensity into the engine light beside it. `OwnLight` looks that up at each
 * call, so a derived class needs no setup first.
 */
#include "game/effects/LightBase.h"

#include "engine/scene/SceneLoader.h"
#include "engine/scene/SceneObject.h"

void LightBase::UpdateParams(Color color, float intensity) {
  OwnLight().color = color;
  OwnLight().intensity = intensity;
}

Light& LightBase::OwnLight() { return Object().FindOrAdd<Light>(); }

void LightBase::TakeSceneParams(LightMgr::LightType type) {
  const LightMgr::LightParam* const tuned = LightMgr::Instance().GetLightParam(type, Scenes().ActiveName());
  if (tuned) UpdateParams(tuned->color, tuned->intensity);
}
