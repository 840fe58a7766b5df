/*
 * Turns a state id into a pair of hooks on the owner: one is called on entry, the other at each
 * update while the state lasts.
 */
#include "game/npc/machine/NpcFSMMgr.h"

#include <algorithm>

#include "engine/base/Log.h"

const NpcFSMMgr::State* NpcFSMMgr::Find(StateID id) {
  using Hooks = NpcStateHooks;
  // The table is static, so curState can point into it for as long as the machine lives.
  static constexpr State kStates[] = {
      {StateID::Idle, &Hooks::OnIdle, &Hooks::DoIdle},
      {StateID::Run, &Hooks::OnRun, &Hooks::DoRun},
      {StateID::Seek, &Hooks::OnSeek, &Hooks::DoSeek},
      {StateID::Jump, &Hooks::OnJump, &Hooks::DoJump},
      {StateID::Aim, &Hooks::OnAim, &Hooks::DoAim},
      {StateID::StrikeBack, &Hooks::OnStrikeBack, &Hooks::DoStrikeBack},
      {StateID::Attack, &Hooks::OnAttack, &Hooks::DoAttack},
      {StateID::Wait, &Hooks::OnWait, &Hooks::DoWait},
      {StateID::Hurt, &Hooks::OnHurt, &Hooks::DoHurt},
      {StateID::Die, &Hooks::OnDie, &Hooks::DoDie},
      {StateID::Skill, &Hooks::OnSkill, &Hooks::DoSkill},
  };
  const State* const found = std::ranges::find(kStates, id, &State::id);
  return found == std::end(kStates) ? nullptr : found;
}

void NpcFSMMgr::ChangeState(StateID newStateID) {
  if (newStateID == CurStateID()) return;
  const State* const next = Find(newStateID);
  if (!next) return Log::Error("A person's state machine has no state {0}", newStateID);
  // Set before the hook runs, so a hook that changes state again starts from the new state, and
  // its own change stands.
  curState = next;
  (npc->*next->enter)();
}

void NpcFSMMgr::OnUpdate(float deltaTime) {
  // A change made inside the update runs its entry hook at once; its update waits for the next
  // tick.
  if (curState) (npc->*curState->update)(deltaTime);
}
