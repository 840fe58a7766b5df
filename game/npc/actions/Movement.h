#pragma once

#include "game/npc/StateID.h"
#include "game/npc/actions/ActionBase.h"
#include "game/npc/actions/MoveAction.h"

// The base of the actions that lead an actor along waypoints. A route that is walked once completes at its last point,
// after the wait there; the others go on until the action is exited.
class Movement : public ActionBase {
 public:
  // How the actor goes at present, for one who shall go on like that.
  std::string MoveAnim() const;
  float SpeedFactor() const;

 protected:
  using ActionBase::ActionBase;

  void Init(ActionEntry& entry) override;
  // Puts the entry back to its first waypoint.
  bool Prepare() override;
  void BeginWork() override;
  void LogicWork() final;

  virtual void LogicMove();
  // In every frame of a wait at a waypoint.
  virtual void LogicWait() {}
  virtual void DoComplete();
  // The waypoint whose animation and speed hold now.
  virtual const Waypoint& Goal() const { return Route().waypoints[Route().nextNodeIndex]; }
  virtual bool EndsAt(const Waypoint& waypoint) const;
  virtual StateID Gait() const { return StateID::Walk; }

  MoveAction& Route() const { return static_cast<MoveAction&>(*current); }
  float Speed() const;
  void PlayMoveAnim();
  // Turns toward the target and takes a step of that many seconds.
  void StepToward(Vec3 target, float seconds);
  // Goes on from the waypoint that has been reached: waits there, heads for the next, or completes.
  void Arrive(int index);
  // The same for the waypoint headed for, where a route that resets starts over.
  void ArriveAtGoal();
  // Throws the waypoint's events, and says whether a wait begins there.
  bool CheckNodeWait(Waypoint& waypoint);
  // Puts the actor back where its round begins. A vehicle comes as another one.
  void StartOverAt(Vec3 position);

 private:
  void LogicNode();
};
