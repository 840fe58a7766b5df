/*
 * Starts an attachment's arrival tween, with an end that depends on the open page.
 */
#include "game/player/weapons/WeaponComponetCtrl.h"

#include "engine/scene/SceneObject.h"
#include "engine/tween/TweenAnimation.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ShengjiPanel.h"
#include "game/ui/panels/WeaponWindow.h"

void WeaponComponetCtrl::OnStart() {
  TweenAnimation* const arrival = Object().Find<TweenAnimation>();
  if (!arrival) return;
  const PanelName::Id page = FairyUIManager::Instance().curPage;
  // This has to precede Build and Play, so that the tween is set up with the right end.
  if (page != PanelName::ShengjiPanel && page != PanelName::WeaponWindow) arrival->endValue = Vec3::Zero;
  arrival->Build();
  arrival->Play();
}

void WeaponComponetCtrl::Lift() { Object().SetLocalPosition(arrivesFrom); }
