#pragma once

#include "game/npc/StateID.h"
#include "game/npc/machine/NpcStateHooks.h"

// The state machine of a person who is not driven by a level's actions. He owns it, and ticks it himself.
class NpcFSMMgr {
 public:
  explicit NpcFSMMgr(NpcStateHooks& npc) : npc(&npc) {}

  // None until the first change.
  StateID CurStateID() const { return curState ? curState->id : StateID::None; }
  // Does nothing for the present state. One that has no hooks, like Walk, is an error and changes nothing.
  void ChangeState(StateID newStateID);
  void OnUpdate(float deltaTime);

 private:
  struct State {
    StateID id;
    void (NpcStateHooks::*enter)();
    void (NpcStateHooks::*update)(float);
  };

  static const State* Find(StateID id);

  NpcStateHooks* npc;
  const State* curState = nullptr;
};
