#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "game/core/IAnimListener.h"
#include "game/player/weapons/PoseTransition.h"

class Animator;

// The simplest gun, to show how poses and clips go together: Q raises it, Space fires, R reloads.
class Gun : public Component, public IAnimListener {
 public:
  // Lowered, standing by, firing, reloading. The numbers are its animator's "state".
  enum class State { 准备, 待机, 开火, 换弹 };

  Ref<Animator> animGun;
  TransInfo readyTransInfo;
  TransInfo idleTransInfo;

  void OnStart() override;
  void OnFrame() override;
  void OnStep() override;

  State CurState() const { return curState; }

  void OnAnimStart(int /*stateId*/) override {}
  void OnAnimUpdate(int /*stateId*/, float /*progress*/) override {}
  void OnAnimEnd(int /*stateId*/) override { ChangeState(State::待机); }

 private:
  void ChangeState(State state);

  State curState = State::准备;
  std::optional<PoseTransition> transition;

  DESCRIBE(Gun, (Component), animGun, readyTransInfo, idleTransInfo)
};
