#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/core/MissionEvent.h"

// A mission event as a level writes it, in one word: `type:parameter,parameter@sender>target+delay`. All but the type
// may be left out: "death@Boss", "panic:Level_2", "signal:pace+6". Sender and target are names of the level's objects.
struct EventCue {
  MissionEvent event;
  std::string senderName;
  std::string targetName;

  // Enters the named objects into the event, as seen from `owner`, and logs a name that the level lacks.
  void Bind(SceneObject& owner);
};

using EventCues = std::vector<EventCue>;

bool FromText(std::string_view text, EventCue& cue);
std::string ToText(const EventCue& cue);

// The triggers of an entry that names none: it begins with the play.
EventCues FromStart();
// The object itself if it has that name, else the first so named in its level; null when there is none.
SceneObject* FindInLevel(SceneObject& from, std::string_view name);
// Binds them, and makes `owner` the sender and target of those that name none (see `EventsManager::InitEvents`).
void PrepareEvents(EventCues& cues, SceneObject& owner);
bool AnyMatches(const EventCues& triggers, const MissionEvent& thrown);
// Throws each after its own delay in game time. One that still waits when the mission ends is dropped.
void ThrowEvents(const EventCues& cues);
