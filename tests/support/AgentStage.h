#pragma once

#include <string_view>
#include <vector>

#include "game/modes/agent/AgentCtrl.h"
#include "game/modes/agent/AgentPlayerCtrl.h"
#include "game/npc/NpcController.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/modes/AgentMgr.h"
#include "tests/support/GameTest.h"

// An agent run in its real rooms, played without a finger.
class AgentStage : public GameTest {
 public:
  // Loads the run's current turn, or starts a normal run at that row. Both return in the briefing.
  void LoadTurn();
  void Enter(std::string_view rowId);
  // Gives each point of the current run its room of that number, from 0; the last where it has fewer. Before loading.
  static void TakeRooms(size_t variant);
  // Closes the briefing's window without taking anything from it.
  void BeginFight();
  static void Take(const std::shared_ptr<CardEntity>& card);

  // Turns the view on the point and pulls the trigger, which a busy gun ignores.
  static void FireAt(Vec3 point);
  // Shoots at whoever lives, harder than anybody can bear, until the fight is over.
  void WinFight();
  // After a pass: until the next room's briefing. False after the last of the turn.
  bool WalkOn();

  static AgentMgr& Mgr() { return AgentMgr::Instance(); }
  static MissionState State() { return MissionCtrl::CurrentState(); }
  static AgentPlayerCtrl& Agent();
  static WeaponController& Gun() { return *Agent().weaponCtrl; }
  // The living, in the order of the room's file.
  static std::vector<NpcController*> Foes();
  static Vec3 ChestOf(const NpcController& npc);
};
