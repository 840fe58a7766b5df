#pragma once

#include <memory>
#include <string>

#include "game/mission/MissionDirector.h"

struct AgentLevel;

// Leads one level of an agent run: from the choice of a card through the fight to its verdict. It sits on the root of
// a room (content/templates/Prefabs/Agent/README.md). A passed level opens no window: the player walks on, and
// `AgentSpawn` brings the next.
class AgentCtrl : public MissionDirector {
 public:
  // Right after the room has been cloned.
  void Init(std::shared_ptr<AgentLevel> level);
  void OnCreate() override;
  void OnStart() override;

  // Lets the walk end with a look the way that the next room's player will face.
  void LookTowards(const AgentCtrl& nextRoom) const;
  // Enters the passed level in the run. False when it is not passed, or has been entered already.
  bool Complete();

  std::string GetMissionID() const override;
  bool CheckKillTarget(const NpcController* /*npc*/) const override { return true; }
  float HitPointsOf(const NpcController& npc) const override;
  float AttackOf(const NpcController& npc, float authored) const override;
  std::string LootOf(const NpcController& npc) override;

 protected:
  void Begin() override;
  void MissionStateChangedCallback(MissionState oldState, MissionState curState) override;
  void BehaviorAbleDieCallback(IBehaviorAble* actor, HitType hitType) override;

 private:
  void OfferCardsOrTrial() const;
  void StartSniping();
  void ShowRoom() const;
  void ShowFailure() const;

  std::shared_ptr<AgentLevel> agentLevel;  // in the run, which it keeps alive
  Ref<SceneObject> ahead;                  // what the player turns to after his walk

  DESCRIBE(AgentCtrl, (MissionDirector), ahead)
};
