/*
 * Brings copies of waiting people on stage in waves. A matching event enters an entry, which may
 * first count down a delay; then each wave that has died is followed by another until `maxWave`.
 * The death event only sets `ready2Spawn`, and OnFrame starts the next wave once the interval has
 * passed. Just one entry, `curSpawnAction`, advances at a time, so entering another halts the one
 * before.
 */
#include "game/npc/actions/Spawn.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/scene/Clone.h"
#include "game/core/DebugUtil.h"
#include "game/core/EventsManager.h"
#include "game/core/GameUtil.h"
#include "game/npc/NpcController.h"
#include "game/npc/actions/ActionBase.h"

void Spawn::OnCreate() {
  for (SpawnAction& entry : spawnActions) {
    PrepareEvents(entry.triggerEvents, Object());
    std::erase(entry.allNpcList, nullptr);
    for (const Ref<NpcController>& original : entry.allNpcList) original->SetInvincible(true);
  }
}

void Spawn::OnStart() { EventsManager::Instance().NotifEvent.Add(this, &Spawn::HandleNotifEvent); }

void Spawn::OnFrame() {
  if (!curSpawnAction) return;
  SpawnAction& entry = *curSpawnAction;
  if (entry.state == State::Delay) {
    // Counted down in the entry itself, so once it is used up a later trigger spawns without
    // delay.
    entry.delay -= Time().Delta();
    if (entry.delay <= 0) ChangeState(State::Spawn);
  } else if (entry.state == State::Spawn && ready2Spawn) {
    if (RunsOut(entry.spawnTimer, entry.spawnInterval) && WaveIsDead()) SpawnWave();
  }
}

void Spawn::HandleNotifEvent(const MissionEvent& event) {
  for (SpawnAction& entry : spawnActions) {
    // The entry is held by address for a frame, so `spawnActions` must not be resized meanwhile.
    if (AnyMatches(entry.triggerEvents, event)) After(Wait::NextFrame(), [this, &entry] { Enter(entry); });
  }
  if (event.eventType != MissionEventType::目标死亡 || !curSpawnAction) return;
  // The death of the person this spawner sits on ends the current entry, whatever wave it had
  // reached.
  if (event.sender == &Object()) {
    ChangeState(State::Complete);
  } else if (WaveIsDead()) {
    ready2Spawn = true;
  }
}

void Spawn::Enter(SpawnAction& entry) {
  curSpawnAction = &entry;
  if (IsSpent(Object()) || entry.allNpcList.empty()) return;
  DebugUtil::Log("Spawn Enter.=>{0}", Object().name);
  ChangeState(entry.delay > 0 ? State::Delay : State::Spawn);
}

void Spawn::ChangeState(State state) {
  // Entering the same state again does nothing, so a second trigger brings no extra wave. The new
  // state is stored before SpawnWave runs, because the last wave sets Complete from within it.
  if (std::exchange(curSpawnAction->state, state) == state) return;
  if (state == State::Spawn) SpawnWave();
  if (state == State::Complete) DebugUtil::Log("Spawn Complete.=>{0}", Object().name);
}

bool Spawn::WaveIsDead() const {
  const std::vector<Ref<NpcController>>& wave = curSpawnAction->curNpcList;
  // People who no longer exist count as dead, but a wave that has nobody in it doesn't.
  return !wave.empty() && std::ranges::none_of(wave, [](const auto& npc) { return npc && npc->IsAlive(); });
}

void Spawn::SpawnWave() {
  SpawnAction& entry = *curSpawnAction;
  ready2Spawn = false;
  if (entry.curWave >= entry.maxWave) return;
  // The dead of the last wave stay visible until the next one comes.
  for (const Ref<NpcController>& npc : std::exchange(entry.curNpcList, {})) {
    if (npc) npc->Hide();
  }

  ++entry.curWave;
  SceneObject* const parent = entry.spawnContainer ? entry.spawnContainer.Get() : Object().Parent();
  std::vector<Ref<NpcController>> pool = entry.allNpcList;
  std::erase(pool, nullptr);
  // The upper bound is exclusive, hence the 1 added: 1 and 5 give one to five people. A pool of
  // three ends the loop after three.
  for (int left = Random().Range(entry.minNpcCount, entry.maxNpcCount + 1); left > 0 && !pool.empty(); --left) {
    const NpcController& original = *GameUtil::TakeRandom(pool);
    const std::string name = Format("{0}-{1}-{2}", original.Name(), Object().name, entry.curWave);
    entry.curNpcList.emplace_back(&SpawnCopyOf(original, parent, name));
  }
  // Complete as soon as the last wave is on stage, while its people are still alive.
  if (entry.curWave >= entry.maxWave) ChangeState(State::Complete);
}

NpcController& Spawn::SpawnCopyOf(const NpcController& original, SceneObject* parent, std::string name) {
  NpcController& npc = Clone(original, parent);
  // Undoes what OnCreate set on the original, before the copy is switched on.
  npc.SetInvincible(false);
  npc.Object().SetActive(true);
  npc.Object().name = std::move(name);
  // Its own actions listen only from the next frame on.
  npc.After(Wait::NextFrame(),
            [&copy = npc.Object()] { EventsManager::Instance().ThrowEvent(MissionEventType::生成Npc, &copy, &copy); });
  return npc;
}
