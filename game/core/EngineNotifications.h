#pragma once

#include <functional>

class Tracked;

// The hub by which rooms that don't know each other tell what happened. Every row of EngineNotifications.tsv is an
// `Event` and a function that raises it, with a header of their own, "game/core/notifications/MissionPass.h":
//
//   EngineNotifications::MissionPass.Add(this, &MissionDirector::MissionPassCallback);
//   EngineNotifications::RaiseMissionPass();
//
// Always raise through the function, because a few have a rule of their own. A handler that throws ends the raise, and
// the error passes to the raiser. Handlers of destroyed listeners are skipped.

namespace EngineNotifications {

// Whether no action waits for the end of the kill presentation.
bool IsKillShowNull();
// Forgets those actions without running them.
void ClearKillShow();
// Runs the action now, unless others wait for the kill presentation: then it waits with them, as long as `owner` lives.
void AfterKillShow(Tracked& owner, const std::function<void()>& action);

}  // namespace EngineNotifications
