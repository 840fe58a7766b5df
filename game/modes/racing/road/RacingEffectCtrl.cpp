/*
 * Keeps an effect on the scene's layer until the road has left it behind, then signs it off from
 * the race and destroys it.
 */
#include "game/modes/racing/road/RacingEffectCtrl.h"

#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/modes/racing/RacingCtrl.h"

void RacingEffectCtrl::OnCreate() { GameObjectUtil::SetLayer(Object(), Layer_Scene); }

void RacingEffectCtrl::OnStep() {
  if (RacingCtrl::IsLeftBehind(Object())) Recycle();
}

void RacingEffectCtrl::Recycle() {
  if (RacingCtrl::Instance) RacingCtrl::Instance->RemoveEffect(*this);
  Destroy(Object());
}
