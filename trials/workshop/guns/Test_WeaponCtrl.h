#pragma once

#include "engine/scene/Component.h"
#include "game/core/IAnimListener.h"
#include "game/player/weapons/WeaponState.h"

class Animator;

namespace ui {
class Panel;
}

// Four buttons for the clips of the gun on its object. They are there while it rests, at the hip or at the eye.
class Test_WeaponCtrl : public Component, public IAnimListener {
 public:
  void OnStart() override;
  void OnDestroy() override;

  WeaponState CurState() const { return state; }

  void OnAnimStart(int /*stateId*/) override {}
  void OnAnimUpdate(int /*stateId*/, float /*progress*/) override {}
  void OnAnimEnd(int stateId) override;

 private:
  void ChangeState(WeaponState newState);

  Ref<Animator> animator;
  Ref<ui::Panel> buttons;
  WeaponState state = WeaponState::Idle;
  bool isOpen = false;

  DESCRIBE(Test_WeaponCtrl, (Component))
};
