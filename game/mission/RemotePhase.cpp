/*
 * Runs the phase as a chain in which each step hands the next one on as a callback. The player's
 * occupation goes from pad to remote view, back to pad and then to weapon. The chain rests in the
 * open view until the subclass calls `TaskPassed`.
 */
#include "game/mission/RemotePhase.h"

#include "game/mission/MainController.h"
#include "game/npc/PoolManager.h"
#include "game/player/PlayerController.h"

MainController& RemotePhase::Mission() const { return *Object().Find<MainController>(); }

PlayerController& RemotePhase::Player() const { return *Mission().PlayerCtrl(); }

bool RemotePhase::IsUndecided() const {
  const MissionState state = Mission().CurMissionState();
  return state == MissionState::Sniping || state == MissionState::Paused;
}

// The checks are made when the callback runs, not when it is built, so a verdict or the loss of
// this component in between ends the chain quietly.
RemotePhase::Callback RemotePhase::Then(Step step) {
  return [self = Ref(this), step] {
    if (self && self->IsUndecided()) std::invoke(step, *self);
  };
}

void RemotePhase::Begin() {
  Player().Occupy(PlayerOccupation::Pad);
  TakeOutPad(Then(&RemotePhase::OpenView));
}

void RemotePhase::OpenView() {
  Player().Occupy(PlayerOccupation::Remote);
  Engage(true);
}

void RemotePhase::TaskPassed() {
  constexpr float kLingerSeconds = 1;
  After(Wait::Seconds(kLingerSeconds), Then(&RemotePhase::FadeOut));
}

// The screen clears again whatever has happened in the meantime.
void RemotePhase::FadeOut() {
  PoolManager::Instance().ShowMask([close = Then(&RemotePhase::CloseView), lower = Then(&RemotePhase::LowerPad)] {
    close();
    PoolManager::Instance().HideMask(lower);
  });
}

void RemotePhase::CloseView() {
  Engage(false);
  Player().Occupy(PlayerOccupation::Pad);
}

void RemotePhase::LowerPad() { PutAwayPad(Then(&RemotePhase::End)); }

void RemotePhase::End() {
  Player().Occupy(PlayerOccupation::Weapon);
  Mission().TakeUpWeapon();
}
