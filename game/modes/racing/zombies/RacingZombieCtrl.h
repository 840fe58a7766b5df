#pragma once

#include <memory>
#include <string>

#include "game/core/GameSound.h"
#include "game/npc/NpcController.h"
#include "game/progression/modes/RacingZombiesType.h"

class Mesh;
class RacingCarCtrl;

// One of the dead who walk the road: he stands a while, walks a while, and turns away from obstacles. He has a person's
// body and nothing else of one. The mission doesn't know him, nothing frightens him, and every blow throws him far.
class RacingZombieCtrl : public NpcController {
 public:
  NAMED_MEMBER_ENUM(SeekType, Forward, Back, Random);

  const RacingZombiesType type;
  bool apply = true;        // else he never shows
  bool randomModel = true;  // else `npcEntityId` stands
  SeekType seekType = SeekType::Forward;
  float idleDurationMin = 1;
  float idleDurationMax = 3;
  float walkDurationMin = 3;
  float walkDurationMax = 5;
  bool immuneCarHit = false;  // he runs after the car, or clings to it

  RacingZombieCtrl() : RacingZombieCtrl(RacingZombiesType::Normal) {}

  // Reads the files of all kinds, so that none is read during the race.
  static void Preload();

  void OnCreate() override;
  void OnStep() override;
  void OnFrame() override;
  // Every blow is his end.
  void OnHit(const Blow& blow) override;

  StateID CurStateID() const { return npcFSMMgr ? npcFSMMgr->CurStateID() : StateID::None; }
  void AvoidObstacle();
  void Recycle();
  GameSound GetHitedSoundIndex() const;

  void OnIdle() override;
  void DoIdle(float dt) override;
  void OnSeek() override;
  void DoSeek(float dt) override;
  void OnDie() override;
  void DoDie(float dt) override;

 protected:
  explicit RacingZombieCtrl(RacingZombiesType type) : type(type) {}

  void Init() override;
  void InitAction() override;
  // Starts the state's `timer` and its animation.
  void Enter(StateID state);
  // Of the state and his build; empty when there is none.
  std::string GetAnim(StateID state) const;

  Ref<RacingCarCtrl> carCtrl;
  float timer = 0;  // seconds in the present state

 private:
  std::string GetModelID() const;
  void StandAsNoOther();
  // From 0 to 1, by which he differs from the others. It takes no chance from the game's.
  float OwnShare(float which) const;
  void Pale() const;
  void ChooseMesh();
  void KeepToRoad();
  void Face(float yaw);
  void FlyOff();

  std::shared_ptr<Mesh> nearMesh;
  std::shared_ptr<Mesh> farMesh;  // on the same bones
  float stateDuration = 0;        // of standing, or of walking

  DESCRIBE(RacingZombieCtrl, (NpcController), apply, randomModel, seekType, idleDurationMin, idleDurationMax,
           walkDurationMin, walkDurationMax)
};
