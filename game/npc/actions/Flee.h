#pragma once

#include "engine/base/EnumWords.h"
#include "game/npc/actions/Movement.h"

NAMED_ENUM(FindPathMode,
           路径点,  // along the waypoints, from the nearest one on
           算法,    // to one of them, drawn by chance, over the level's `PathController`
           远离);  // each as he is: to who has fallen, behind something, or far away from the danger; whom a rule names
                   // stays where the level wants him
ENUM_WORDS(FindPathMode, {路径点, "waypoints"}, {算法, "search"}, {远离, "away"});

// Runs away, once. Unlike other entries, these wait for the actor's own panic unless the level says otherwise.
class Flee : public Movement {
 public:
  struct FleeAction : MoveAction {
    FleeAction() { triggerEvents.front().event.eventType = MissionEventType::受恐慌; }

    bool lookAtPanicSource = true;  // during the first pose
    FindPathMode findPathMode = FindPathMode::路径点;

    DESCRIBE(FleeAction, (MoveAction), lookAtPanicSource, findPathMode)
  };

  Flee() : Movement("Flee") {}

  std::vector<FleeAction> fleeActions;

 private:
  std::vector<ActionEntry*> Entries() override { return AllOf(fleeActions); }
  bool Prepare() override;
  void LogicOrigin() override;
  void LogicMove() override;
  void LogicWait() override;
  bool EndsAt(const Waypoint& waypoint) const override { return FindsPath() || Movement::EndsAt(waypoint); }
  StateID Gait() const override { return StateID::Run; }

  bool FindPath();
  void FindWayOut();
  FleeAction& Entry() const { return static_cast<FleeAction&>(*current); }
  bool FindsPath() const { return Entry().findPathMode == FindPathMode::算法; }

  std::vector<Vec3> path;  // to the waypoint headed for
  std::size_t pathIndex = 0;
  Vec3 danger;  // that he has run from

  DESCRIBE(Flee, (Component), fleeActions)
};
