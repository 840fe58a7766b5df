/*
 * Adds the rows for an agent run: starting one, and a new day that finds one begun.
 */
#include "game/progression/modes/AgentMgr.h"
#include "tests/saved/SavedChanges.h"

namespace {

void BeginAgentRun(AgentMgr& agent) { agent.InitAgentMission(AgentMgr::Mode::NORMAL, 1); }

const ChangesOf<AgentMgr> kAgentChanges{
    {"InitAgentMission", BeginAgentRun},
    {"NewDay", [](auto&) { BeginNewDay(); }, /*given=*/BeginAgentRun},
};

}  // namespace
