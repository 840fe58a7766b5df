#pragma once

#include <vector>

#include "game/progression/AgentStatisticsType.h"

struct AgentEntity;

// One fight of an agent run, in one room, and what the player did in it.
struct AgentLevel {
  static constexpr int kPerTurn = 5;  // the last of them is the boss's

  int id = 0;  // from 0 through the whole run; a shorter turn leaves a gap
  const AgentEntity* agentEntity = nullptr;
  bool complete = false;
  bool doubleDrop = false;  // a card has doubled its loot
  float damage = 0;
  int kill = 0;
  int headKill = 0;
  int propKill = 0;
  int specialWeaponKill = 0;
  int revive = 0;

  void Count(AgentStatisticsType type, float value);
  float Statistic(AgentStatisticsType type) const;
  // Only kills score, and each turn pays a tenth more for them.
  float Score() const;
};

// The levels that are played in one load of a scene.
struct AgentTurn {
  std::vector<AgentLevel> levelList;

  // The first that is not complete; null when all are.
  AgentLevel* GetCurLevel();
  // That after it; null for the last.
  AgentLevel* GetNextLevel();
  bool CheckComplete() const;
  // Whether the current level is the last.
  bool CheckEndLevel();
};

// A whole run.
struct AgentMission {
  std::vector<AgentTurn> turnList;

  // The first that is not complete; null when all are.
  AgentTurn* GetCurTurn();
  AgentLevel* GetCurLevel();
  bool CheckComplete() const;
};
