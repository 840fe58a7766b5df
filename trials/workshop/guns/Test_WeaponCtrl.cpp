/*
 * Clicks and the ends of clips both go through `ChangeState`, which tells the animator and shows
 * the buttons only in `Idle` and `Open`, so they are hidden while a clip that they started runs.
 */
#include "trials/workshop/guns/Test_WeaponCtrl.h"

#include "engine/animation/Animator.h"
#include "engine/ui/Ui.h"
#include "game/core/AnimListener.h"
#include "game/ui/FairyUIManager.h"

void Test_WeaponCtrl::OnStart() {
  animator = Object().Find<Animator>();
  AnimListener::ListenTo(*animator, *this);
  buttons = &Ui().Packages().Create("Trials", "GunButtons");
  FairyUIManager::Instance().SetPanelParentByNodeType(GComNodeType::Front1, *buttons);
  for (const WeaponState wish : {WeaponState::Lift, WeaponState::Down, WeaponState::Reload, WeaponState::Fire}) {
    buttons->Child(ToText(wish)).SetClick([this, wish] { ChangeState(wish); });
  }
}

void Test_WeaponCtrl::OnDestroy() {
  if (buttons) buttons->Dispose();
}

void Test_WeaponCtrl::OnAnimEnd(int stateId) {
  // An end reported for a state already left must not cut the present one short.
  if (stateId != static_cast<int>(state)) return;
  // Firing leaves `isOpen` as it was, so a shot from `Open` returns there; after `Reload` it is
  // false and `Idle` follows.
  if (state != WeaponState::Fire) isOpen = state == WeaponState::Lift;
  ChangeState(isOpen ? WeaponState::Open : WeaponState::Idle);
}

void Test_WeaponCtrl::ChangeState(WeaponState newState) {
  state = newState;
  animator->SetInteger("state", static_cast<int>(state));
  buttons->SetVisible(state == WeaponState::Idle || state == WeaponState::Open);
}
