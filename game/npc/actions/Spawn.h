#pragma once

#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/combat/EventCue.h"

class NpcController;

// Brings people on stage in waves, as copies of people who wait in the level, switched off. The next wave comes
// some seconds after the last has died. A spawner needs no actor; one that sits on a person ends with his death.
class Spawn : public Component {
 public:
  struct SpawnAction {
    enum class State { None, Delay, Spawn, Complete };

    EventCues triggerEvents = FromStart();
    float delay = 0;
    std::vector<Ref<NpcController>> allNpcList;  // the originals; a wave copies each at most once
    int maxWave = 10;
    int minNpcCount = 1;
    int maxNpcCount = 5;
    float spawnInterval = 5;
    Ref<SceneObject> spawnContainer;  // when unset, the spawner's parent

    State state = State::None;
    std::vector<Ref<NpcController>> curNpcList;
    int curWave = 0;
    float spawnTimer = 0;

    DESCRIBE(SpawnAction, (), triggerEvents, delay, allNpcList, maxWave, minNpcCount, maxNpcCount, spawnInterval,
             spawnContainer)
  };

  std::vector<SpawnAction> spawnActions;

  // Brings a copy of one who waits switched off on stage, and a frame later throws its `spawned`. A shot tells people
  // apart by name, so that must be a new one.
  static NpcController& SpawnCopyOf(const NpcController& original, SceneObject* parent, std::string name);

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  using State = SpawnAction::State;

  void HandleNotifEvent(const MissionEvent& event);
  void Enter(SpawnAction& entry);
  void ChangeState(State state);
  bool WaveIsDead() const;
  void SpawnWave();

  SpawnAction* curSpawnAction = nullptr;
  bool ready2Spawn = false;  // the wave has been found dead

  DESCRIBE(Spawn, (Component), spawnActions)
};
