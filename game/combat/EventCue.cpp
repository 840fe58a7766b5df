/*
 * Reads mission events from their one-word notation and writes them back, ties their names to
 * objects of the level, and matches or throws them. Reading stores sender and target only as
 * names, so PrepareEvents has to run with an owner before the events carry references. Throwing
 * goes straight to EventsManager, or through the current mission's timer when there is a delay.
 */
#include "game/combat/EventCue.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/EventsManager.h"

namespace {

std::optional<MissionEventType> TypeNamed(std::string_view word) {
  // A number is first turned into the name of its value, so both spellings end in the same lookup.
  if (const std::optional<int> number = TryParse<int>(word)) word = NameOf(static_cast<MissionEventType>(*number));
  return EnumFromWord<MissionEventType>(word);
}

// Takes the mark and all that follows it off the text, and gives what followed.
std::optional<std::string_view> CutAt(std::string_view& text, char mark) {
  const std::size_t place = text.find(mark);
  if (place == std::string_view::npos) return std::nullopt;
  const std::string_view tail = text.substr(place + 1);
  text = text.substr(0, place);
  return tail;
}

void BindName(SceneObject& owner, const std::string& name, Ref<SceneObject>& reference) {
  if (name.empty()) return;
  reference = FindInLevel(owner, name);
  if (!reference) Log::Error("An event of {0} names '{1}', which the level lacks", owner.name, name);
}

}  // namespace

void EventCue::Bind(SceneObject& owner) {
  BindName(owner, senderName, event.sender);
  BindName(owner, targetName, event.target);
}

bool FromText(std::string_view text, EventCue& cue) {
  EventCue read;
  // Marks are cut from the last to the first, so that each tail is free of the parts behind it:
  // "death:a,b@Boss>Door+6" loses "+6", ">Door", "@Boss" and ":a,b" in turn, and "death" remains.
  // A delay that can't be read fails the whole text.
  if (const auto delay = CutAt(text, '+'); delay && !FromText(*delay, read.event.delay)) return false;
  read.targetName = CutAt(text, '>').value_or("");
  read.senderName = CutAt(text, '@').value_or("");
  if (const auto parameters = CutAt(text, ':')) read.event.parameters = Split(*parameters, ',');
  const std::optional<MissionEventType> type = TypeNamed(text);
  if (!type) return false;
  read.event.eventType = *type;
  // Written only on success, so a failed read leaves the caller's cue as it was.
  cue = std::move(read);
  return true;
}

std::string ToText(const EventCue& cue) {
  std::string text = WordOf(cue.event.eventType);
  if (!cue.event.parameters.empty()) text += ":" + Join(cue.event.parameters, ",");
  if (!cue.senderName.empty()) text += "@" + cue.senderName;
  if (!cue.targetName.empty()) text += ">" + cue.targetName;
  if (cue.event.delay > 0) text += "+" + ToText(cue.event.delay);
  return text;
}

EventCues FromStart() {
  EventCue start;
  start.event.eventType = MissionEventType::关卡开始;
  return {start};
}

SceneObject* FindInLevel(SceneObject& from, std::string_view name) {
  if (from.name == name) return &from;
  // Climbs to the nearest object that has a MissionCtrl, or else to the root, so the search stays
  // within one mission.
  SceneObject* level = &from;
  while (level->Parent() && !level->Find<MissionCtrl>()) level = level->Parent();
  return level->name == name ? level : level->Descendant(name);
}

void PrepareEvents(EventCues& cues, SceneObject& owner) {
  for (EventCue& cue : cues) {
    cue.Bind(owner);
    // Comes after Bind, so that the owner stands in only where no object has been entered.
    EventsManager::InitEvents({&cue.event, 1}, &owner, &owner);
  }
}

bool AnyMatches(const EventCues& triggers, const MissionEvent& thrown) {
  return std::ranges::any_of(triggers, [&](const EventCue& trigger) { return trigger.event.VerifyTo(thrown); });
}

void ThrowEvents(const EventCues& cues) {
  for (const EventCue& cue : cues) {
    if (cue.event.delay <= 0) {
      EventsManager::Instance().ThrowEvent(cue.event);
    } else if (MissionCtrl* const mission = MissionCtrl::Current()) {
      // The event is copied into the callback, because the cues may be gone when the delay ends.
      // Outside a mission there is no timer, and a delayed event is dropped.
      mission->After(Wait::Seconds(cue.event.delay),
                     [event = cue.event] { EventsManager::Instance().ThrowEvent(event); });
    }
  }
}
