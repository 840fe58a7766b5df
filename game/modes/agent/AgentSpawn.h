#pragma once

#include <memory>

#include "engine/scene/Component.h"

class AgentCtrl;
struct AgentLevel;
struct AgentMission;
struct AgentTurn;
struct MissionEvent;

// Plays one turn of an agent run in the loaded scene: it puts each level's room in the place of the one before, and
// opens the result after the last.
class AgentSpawn : public Component {
 public:
  // Before its start. False when the run has no level left to play.
  bool Init(std::shared_ptr<AgentMission> mission);
  void OnStart() override;

 private:
  Routine CreateLevel();
  // As he walks on. Rooms of one point share his place, but not what he looks at.
  Routine LookAhead();
  void HandleNotifEvent(const MissionEvent& event);
  void EndTurn();
  void ShowResult() const;

  std::shared_ptr<AgentMission> agentMission;
  AgentTurn* curAgentTurn = nullptr;
  Ref<AgentCtrl> curAgentCtrl;
};
