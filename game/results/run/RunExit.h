#pragma once

// The ways in which a window moves an agent run on, or ends it.
namespace RunExit {

void NextTurn();
// Back to the hub, which shows what the run has brought.
void Collect();
// The same before the run's end, which counts as a loss.
void GiveUp();

int RevivesLeft();
// Closes the failure window, and he fights on. Whoever calls it has been paid.
void Revive();

}  // namespace RunExit
